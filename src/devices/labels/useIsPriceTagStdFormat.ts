import { useEffect, useEffectEvent, useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { priceTagVersionRead } from '#/devices/labels/priceTagTemplateApi';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Whether the template has the standard form. An unknown form counts as the older one. */
async function readFormat(reportId: string, showToast: boolean): Promise<boolean> {
  const toast = showToast ? Toast.loading($t({ defaultMessage: '检查模板格式...' }), 0) : undefined;
  const answer = await priceTagVersionRead({ report_id: reportId }).catch(() => false);
  if (toast !== undefined) removeOverlay(toast);
  return Boolean(answer);
}

/** Returns whether the chosen price-tag template has the standard form. @public */
export function useIsPriceTagStdFormat() {
  const currentReportId = useSession(({ preferences }) => preferences.labelType.priceTag ?? '');
  const [isStandard, setStandard] = useState(false);
  const [isChecking, setChecking] = useState(true);
  const { run: show } = useRequest((answer: Promise<boolean>) => answer, {
    toast: false,
    throttleInterval: 0,
    onLoading: setChecking,
    onSuccess: setStandard,
  });

  const checkFormat = async (reportId: string = currentReportId, showToast = true): Promise<boolean> => {
    if (!reportId) {
      setStandard(false);
      return false;
    }
    const answer = readFormat(reportId, showToast);
    void show(answer);
    return answer;
  };

  const check = useEffectEvent((reportId: string) => {
    if (reportId) void checkFormat(reportId);
    else setChecking(false);
  });
  useEffect(() => check(currentReportId), [currentReportId]);

  return { isStandard, isChecking, checkFormat, currentReportId };
}
