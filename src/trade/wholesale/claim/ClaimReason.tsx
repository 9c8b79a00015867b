import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import { $t } from '#/services/text/intl';
import type { WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import { getDealerInnerReasons } from '#/trade/wholesale/portal/dealerService';

interface Props {
  order: WhsInnerOrder;
  disabled?: boolean;
  onChange: (name: string, code: string) => void;
}

/** The reason of the return, chosen from a list by head office. */
export function ClaimReason({ order: { innerOrderReason: reason }, disabled, onChange }: Props) {
  const { data: reasons = [], isLoading } = useLoad(getDealerInnerReasons, [], { onError: tellFailure });
  return (
    <PickerItem
      required
      title={$t({ defaultMessage: '退货原因' })}
      data={reasons.map(({ reasonName }) => ({ label: reasonName, value: reasonName }))}
      value={reason}
      extra={reason || undefined}
      disabled={disabled}
      isLoading={isLoading}
      onChange={(name) => onChange(name, reasons.find(({ reasonName }) => reasonName === name)!.reasonCode)}
    />
  );
}
