import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { LineCount } from '#/documents/LineCount';
import { renewOpened } from '#/documents/openDocument';
import { savedAs, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/saveDocument';
import { type Step, useSteps } from '#/documents/steps';
import { useCover } from '#/documents/useCover';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { lineKey } from '#/services/documents/lineKey';
import { messageOf } from '#/services/http/reply';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { datetimeutc } from '#/trade/report/serverTime';
import { openPriceLine } from '#/trade/till/priceAdjustment/adjustableGoods';
import { PriceLineCard } from '#/trade/till/priceAdjustment/PriceLineCard';
import type { PriceAdjustmentDraft } from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  arePricesOurs,
  isPriceAdjustmentPending,
  mayAdjustPrices,
  type PriceAdjustment,
  removePriceLine,
  tillPriceKind,
  useTillPriceOrder,
} from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import {
  applyPriceAdjustment,
  deletePriceAdjustment,
  voidPriceAdjustment,
} from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { levelNames, namesOf, returnTypeNames } from '#/trade/till/priceAdjustment/priceLevels';

const openSaved = (id: string) => navigate('retail/pos-price-adjustment/process-order', { id });

const showDone = (more: Partial<Parameters<typeof showResult>[0]> = {}): void =>
  showResult({
    title: $t({ defaultMessage: '操作成功' }),
    again: { text: $t({ defaultMessage: '继续操作' }), route: 'retail/pos-price-adjustment/orders' },
    ...more,
  });

const isWaiting = ({ saved }: PriceAdjustmentDraft): boolean =>
  saved?.state === 'AUDITED' && !saved.price_adjustment_effective_flag;
const endsIt = () => showDone({ replaces: true });

/** What can be done with saved prices besides saving and auditing them. */
const steps = (): Record<'apply' | 'stop' | 'remove', Step<PriceAdjustmentDraft>> => ({
  apply: {
    text: $t({ defaultMessage: '应用广播' }),
    isOffered: (order) => isWaiting(order) && mayAdjustPrices('审核'),
    checks: [() => confirm($t({ defaultMessage: '确定将调整后的价格应用并广播到前台POS机？' }))],
    act: ({ number }) => applyPriceAdjustment(number),
    after: endsIt,
  },
  stop: {
    text: $t({ defaultMessage: '失效' }),
    isOffered: (order) => isWaiting(order) && mayAdjustPrices('审核'),
    checks: [arePricesOurs, () => confirm($t({ defaultMessage: '确认失效单据?' }))],
    act: ({ number }) => voidPriceAdjustment(number),
    after: endsIt,
  },
  remove: {
    text: $t({ defaultMessage: '删除' }),
    isOffered: ({ saved }) => saved?.state === 'CREATED' && mayAdjustPrices('编辑'),
    checks: [arePricesOurs, () => confirm($t({ defaultMessage: '确认删除单据?' }))],
    act: ({ number }) => deletePriceAdjustment(number),
    after: endsIt,
  },
});

/** The back office may join several reasons, and say one of them twice. */
export const reasonsIn = (message: string): string =>
  [...new Set(message.split('<br>').map((reason) => reason.trim()))].filter(Boolean).join('\n');

/** Saves or audits the prices. After an audit they can be sent to the tills at once. */
function useSubmitPrices(adjustment: PriceAdjustment) {
  const { cover } = useCover();
  const isOpened = adjustment.key !== undefined;

  const showSaved = (saved: Saved<PriceAdjustmentDraft, unknown>) =>
    showDone({ replaces: isOpened, clear: saved.clear, document: savedAs(adjustment, saved, openSaved) });

  const offerToApply = async (saved: Saved<PriceAdjustmentDraft, unknown>) => {
    const { number, clear } = saved;
    const goesOn = await confirm($t({ defaultMessage: '审核成功！是否将调整后的价格应用并广播到前台POS机？' }), {
      cancel: $t({ defaultMessage: '返回' }),
      ok: $t({ defaultMessage: '应用并广播' }),
    });
    if (!goesOn) {
      clear();
      return navigate('retail/pos-price-adjustment/orders');
    }
    await cover(async () => {
      try {
        await applyPriceAdjustment(number);
        return () => showSaved(saved);
      } catch (error) {
        return () => {
          // The audit stands. The prices can be sent from the screen of the saved ones.
          if (isOpened) void renewOpened(adjustment);
          else {
            clear();
            replace('retail/pos-price-adjustment/process-order', { id: number });
          }
          Modal.error(messageOf(error));
        };
      }
    });
  };

  return useDocumentSubmit(
    tillPriceKind,
    adjustment,
    (saved) => {
      if (saved.how.audit) void offerToApply(saved);
      else showSaved(saved);
    },
    (error) => {
      Modal.error(reasonsIn(messageOf(error)));
      return true;
    },
  );
}

/** Where and when the prices change, and which. */
function PriceHead({ order }: { order: PriceAdjustmentDraft }) {
  const { saved, appliedBranches, level, effectiveDate, invalidTime, priceAdjustmentReturnType } = order;
  const timeText = (time: string) => (saved ? datetimeutc(time) : time);
  return (
    <InfoCard
      facts={[
        !!saved && [$t({ defaultMessage: '单据号' }), order.number],
        [
          $t({ defaultMessage: '应用门店' }),
          appliedBranches.map(({ branchName }) => branchName).join('，') || $t({ defaultMessage: '所有门店' }),
        ],
        [$t({ defaultMessage: '调整级别' }), namesOf(levelNames(), level)],
        [$t({ defaultMessage: '生效时间' }), timeText(effectiveDate)],
        !!invalidTime && [$t({ defaultMessage: '失效时间' }), timeText(invalidTime)],
        !!invalidTime && [$t({ defaultMessage: '失效后价格' }), returnTypeNames()[priceAdjustmentReturnType]],
      ]}
    />
  );
}

interface Props {
  adjustment: PriceAdjustment;
  navigation: ScreenNavigation;
}

/** New prices for the tills as a whole: the unfinished ones or saved ones. */
export function PriceAdjustmentScreen({ adjustment, navigation }: Props) {
  const order = useTillPriceOrder(adjustment);
  const isPending = isPriceAdjustmentPending(order);
  const mayEdit = isPending && mayAdjustPrices('编辑');
  const isEmpty = !order.details.length;
  const submit = useSubmitPrices(adjustment);
  const take = useSteps(() => void renewOpened(adjustment));
  const menuStep = useMenuSteps(adjustment);
  const { apply, stop, remove } = steps();
  const menu = [
    !!order.saved &&
      mayEdit && {
        title: $t({ defaultMessage: '继续添加' }),
        onPress: () => navigate('retail/pos-price-adjustment/goods', { doc: adjustment.key }),
      },
    menuStep(stop, order),
    menuStep(remove, order),
  ].filter((entry) => !!entry);
  useHeaderActions(navigation, order.saved ? menu : undefined, { collapsed: menu.length > 1 });

  return (
    <DocumentScreen
      lines={order.details}
      extraData={[order.level, mayEdit]}
      keyExtractor={lineKey}
      head={<PriceHead order={order} />}
      renderLine={(line) => (
        <PriceLineCard
          line={line}
          level={order.level}
          onPress={mayEdit ? () => openPriceLine(adjustment, line) : undefined}
          actions={
            mayEdit ? [{ text: $t({ defaultMessage: '删除' }), onPress: () => removePriceLine(adjustment, line) }] : []
          }
        />
      )}
      footer={
        <ActionFooter
          left={<LineCount count={order.details.length} />}
          actions={
            isPending
              ? [
                  {
                    text: $t({ defaultMessage: '保存' }),
                    type: 'warning',
                    disabled: isEmpty || !mayEdit,
                    onPress: () => void submit({ audit: false }),
                  },
                  {
                    text: $t({ defaultMessage: '审核' }),
                    type: 'primary',
                    disabled: isEmpty || !mayAdjustPrices('审核'),
                    onPress: () => void submit({ audit: true }),
                  },
                ]
              : [
                  isWaiting(order)
                    ? {
                        text: apply.text,
                        type: 'primary',
                        disabled: !apply.isOffered(order),
                        onPress: () => void take(apply, order),
                      }
                    : { text: $t({ defaultMessage: '已完成' }), type: 'primary', disabled: true, onPress: () => {} },
                ]
          }
        />
      }
    />
  );
}
