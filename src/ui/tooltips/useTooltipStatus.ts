/*
 * Reads and extends the list of seen hints in the device's config, where a missing list means that
 * none was seen.
 */
import { useMemo } from 'react';
import type { ToolTipType } from '#/device/AppConfigState';
import { useAppLocalConfigState } from '#/device/environment';
import { untrackedContext } from '#/state';

/** Whether a hint was seen on this device. Read it in an observer. */
export function useTooltipStatus(type: ToolTipType): { isSeen: boolean; setAsSeen: () => void } {
  const config = useAppLocalConfigState();
  const isSeen = config.jsConfig.tooltipsSeen?.includes(type) ?? false;
  return useMemo(() => {
    const setAsSeen = () => {
      // Read at the time of the call, so hints stored since the last render are kept and none is
      // added twice.
      const seen = untrackedContext(() => config.jsConfig.tooltipsSeen ?? []);
      if (!seen.includes(type)) void config.persistJsConfig({ tooltipsSeen: [...seen, type] });
    };
    return { isSeen, setAsSeen };
  }, [config, type, isSeen]);
}
