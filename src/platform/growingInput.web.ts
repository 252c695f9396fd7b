import type { TextStyle } from 'react-native';

export const growingInputStyle = { fieldSizing: 'content', resize: 'none' } as TextStyle;

/** Safari learnt it late. This comes before the app measures the field. */
if (typeof document !== 'undefined' && !CSS.supports('field-sizing', 'content')) {
  const fit = ({ target }: Event) => {
    if (!(target instanceof HTMLTextAreaElement)) return;
    target.style.height = '0';
    target.style.height = `${target.scrollHeight}px`;
  };
  window.addEventListener('input', fit, true);
  window.addEventListener('focusin', fit, true);
}
