/*
 * Lists the supported locales as rows and switches the app to the one that is pressed. The state
 * belongs to the locale provider: locale marks the current row, and updatingToLocale marks the row
 * being switched to and holds back further presses. A failed switch ends in an error toast.
 */
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { supportedLocales, type LocaleCode } from '#/i18n/locale';
import { useLocale } from '#/i18n/LocaleProvider';
import { __, __skip } from '#/i18n/translate';
import { useErrorToast } from '#/overlays/showToast';
import { SubScreen } from '#/ui/frames/SubScreen';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Spinner } from '#/ui/primitives/Spinner';
import { ContentRow } from '#/ui/rows/ContentRow';
import { CoreColor } from '#/ui/theme/colors';

/** Every language under its own name, whatever the app speaks. */
export const languageDescription: Readonly<Record<LocaleCode, string>> = {
  'en-us': __skip('English'),
  'ar-sa': __skip('العربية'),
  'zh-cn': __skip('简体中文'),
  'zh-tw': __skip('繁體中文 (台灣)'),
  'zh-hk': __skip('繁體中文 (香港)'),
  'cs-cz': __skip('Čeština'),
  'da-dk': __skip('Dansk'),
  'nl-nl': __skip('Nederlands'),
  'fi-fi': __skip('Suomi'),
  'fr-fr': __skip('Français'),
  'de-de': __skip('Deutsch'),
  'it-it': __skip('Italiano'),
  'ja-jp': __skip('日本語'),
  'ko-kr': __skip('한국인'),
  'nb-no': __skip('Norsk'),
  'pl-pl': __skip('Polski'),
  'pt-br': __skip('Português (Brasil)'),
  'pt-pt': __skip('Português (Portugal)'),
  // The first letter is the Latin P.
  'ru-ru': __skip('Pусский'),
  'es-es': __skip('Español (España)'),
  'es-mx': __skip('Español (México)'),
  'sv-se': __skip('Svenska'),
  'tr-tr': __skip('Türkçe'),
};

/**
 * Rows and their order come from supportedLocales, their titles from languageDescription. That
 * record is typed over LocaleCode, so a new code doesn't compile until it has a name there.
 */
export function LanguagesScreen() {
  const { locale, updatingToLocale, updateLocale } = useLocale();
  const showErrorToast = useErrorToast();

  const choose = (chosen: LocaleCode) => {
    // The catch also keeps a failed switch from becoming an unhandled rejection.
    if (!updatingToLocale) updateLocale(chosen).catch(() => showErrorToast());
  };
  const mark = (row: LocaleCode) => {
    // The current locale is tested first. While switching from 'en-us' to 'fr-fr', English keeps
    // its check mark, Français shows the spinner and the other rows get null.
    if (row === locale) {
      return <Icon name={Icons.CheckCircle} size={IconSize.Large} color={CoreColor.SystemSuccess} />;
    }
    return row === updatingToLocale ? <Spinner size="small" /> : null;
  };
  return (
    <SubScreen name={ScreenName.Languages} title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_LANGUAGE_TITLE')}>
      {[...supportedLocales].map((row) => (
        <ContentRow
          key={row}
          title={languageDescription[row]}
          onPress={() => choose(row)}
          onPressIconElement={mark(row)}
        />
      ))}
    </SubScreen>
  );
}
