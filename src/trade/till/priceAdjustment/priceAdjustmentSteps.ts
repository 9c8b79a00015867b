import { confirm } from '#/components/overlay/ask';
import { tellFailure } from '#/components/overlay/tellFailure';
import { confirmKnowing } from '#/documents/auditQuestion';
import { renewOpened } from '#/documents/openDocument';
import { savedAs, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import type { Step } from '#/documents/steps';
import { useCover } from '#/documents/useCover';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import type { PriceAdjustmentDraft } from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  arePricesOurs,
  awaitedDay,
  type TillPriceAdjustment,
  tillPriceKind,
} from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import {
  mayAdjustPrices,
  priceAdjustmentBatchApplyV2,
  priceAdjustmentDelete,
  priceAdjustmentInvalid,
} from '#/trade/till/priceAdjustment/priceAdjustmentService';

const openSaved = (id: string) => navigate('retail/pos-price-adjustment/process-order', { id });

const showDone = (more: Partial<Parameters<typeof showResult>[0]> = {}): void =>
  showResult({
    again: { route: 'retail/pos-price-adjustment/orders' },
    ...more,
  });

/** Asks before prices are sent to the tills, where they apply at once, even if a later start was set. */
function asksToApply(question: string, order: PriceAdjustmentDraft, manner?: Parameters<typeof confirm>[1]) {
  const day = awaitedDay(order);
  const warnings = [!!day && $t({ defaultMessage: '原定{day}生效，应用后立即生效' }, { day })];
  return confirmKnowing(question, { warnings }, manner);
}

/** Returns whether the prices are audited and not yet sent to the tills. */
export const arePricesWaiting = ({ saved }: PriceAdjustmentDraft): boolean =>
  saved?.state === 'AUDITED' && !saved.price_adjustment_effective_flag;
const endsIt = ({ number: id }: PriceAdjustmentDraft) =>
  showDone({ replaces: true, message: $t({ defaultMessage: '单据号:{id}' }, { id }) });

/** Further steps for saved prices. */
export const tillPriceSteps = (): Record<'apply' | 'stop' | 'remove', Step<PriceAdjustmentDraft>> => ({
  apply: {
    text: $t({ defaultMessage: '应用广播' }),
    isOffered: (order) => arePricesWaiting(order) && mayAdjustPrices('审核'),
    checks: [(order) => asksToApply($t({ defaultMessage: '确定将调整后的价格应用并广播到前台POS机？' }), order)],
    act: ({ number }) => priceAdjustmentBatchApplyV2(number),
    after: endsIt,
  },
  stop: {
    text: $t({ defaultMessage: '失效' }),
    isOffered: (order) => arePricesWaiting(order) && mayAdjustPrices('审核'),
    checks: [arePricesOurs, () => confirm($t({ defaultMessage: '确认失效单据?' }))],
    act: ({ number }) => priceAdjustmentInvalid(number),
    after: endsIt,
  },
  remove: {
    text: $t({ defaultMessage: '删除' }),
    isOffered: ({ saved }) => saved?.state === 'CREATED' && mayAdjustPrices('编辑'),
    checks: [arePricesOurs, () => confirm($t({ defaultMessage: '确认删除单据?' }))],
    act: ({ number }) => priceAdjustmentDelete(number),
    after: endsIt,
  },
});

/** Saves or audits the prices. After an audit the user can send them to the tills at once. */
export function useSubmitPrices(adjustment: TillPriceAdjustment) {
  const { cover } = useCover();
  const isOpened = adjustment.key !== undefined;

  const showSaved = (saved: Saved<PriceAdjustmentDraft, unknown>) =>
    showDone({ replaces: isOpened, clear: saved.clear, document: savedAs(adjustment, saved, openSaved) });

  const offerToApply = async (saved: Saved<PriceAdjustmentDraft, unknown>) => {
    const { number, clear } = saved;
    const question = $t({ defaultMessage: '审核成功！是否将调整后的价格应用并广播到前台POS机？' });
    const goesOn = await asksToApply(question, saved.doc, {
      cancel: $t({ defaultMessage: '返回' }),
      ok: $t({ defaultMessage: '应用并广播' }),
    });
    if (!goesOn) {
      if (!isOpened) clear();
      return navigate('retail/pos-price-adjustment/orders');
    }
    await cover(async () => {
      try {
        await priceAdjustmentBatchApplyV2(number);
        return () => showSaved(saved);
      } catch (error) {
        return () => {
          // The audit has succeeded. The prices can be sent later from the screen of the saved adjustment.
          if (isOpened) void renewOpened(adjustment);
          else {
            clear();
            replace('retail/pos-price-adjustment/process-order', { id: number });
          }
          tellFailure(error);
        };
      }
    });
  };

  return useDocumentSubmit(tillPriceKind, adjustment, (saved) => {
    if (saved.how.audit) void offerToApply(saved);
    else showSaved(saved);
  });
}
