import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { LineCount } from '#/documents/LineCount';
import { namesFact } from '#/documents/namesFact';
import { renewOpened } from '#/documents/openDocument';
import { useSteps } from '#/documents/steps';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { openTillPriceLine } from '#/trade/till/priceAdjustment/adjustableGoods';
import type { PriceAdjustmentDraft } from '#/trade/till/priceAdjustment/priceAdjustment';
import {
  isPriceAdjustmentPending,
  removeTillPriceLine,
  type TillPriceAdjustment,
  useTillPriceOrder,
} from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { mayAdjustPrices } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { arePricesWaiting, tillPriceSteps, useSubmitPrices } from '#/trade/till/priceAdjustment/priceAdjustmentSteps';
import { chosenNames, levelNames, returnTypeNames } from '#/trade/till/priceAdjustment/priceLevels';
import { TillPriceCard } from '#/trade/till/priceAdjustment/TillPriceCard';

/** The branches and the period of the new prices, and the changed price levels. */
function PriceHead({ order }: { order: PriceAdjustmentDraft }) {
  const { saved, appliedBranches, level, effectiveDate, invalidTime, priceAdjustmentReturnType } = order;
  const branches =
    appliedBranches.map(({ branchName }) => branchName).join($t({ defaultMessage: '，' })) ||
    $t({ defaultMessage: '所有门店' });
  return (
    <InfoCard
      facts={[
        !!saved && [$t({ defaultMessage: '单据号' }), order.number],
        namesFact($t({ defaultMessage: '应用门店' }), branches),
        [$t({ defaultMessage: '调整级别' }), chosenNames(levelNames(), level)],
        [$t({ defaultMessage: '生效时间' }), effectiveDate],
        !!invalidTime && [$t({ defaultMessage: '失效时间' }), invalidTime],
        !!invalidTime && [$t({ defaultMessage: '失效后价格' }), returnTypeNames()[priceAdjustmentReturnType]],
      ]}
    />
  );
}

interface Props {
  adjustment: TillPriceAdjustment;
  navigation: ScreenNavigation;
}

/** A whole price adjustment: the unfinished one or a saved one. */
export function PriceAdjustmentScreen({ adjustment, navigation }: Props) {
  const order = useTillPriceOrder(adjustment);
  const isPending = isPriceAdjustmentPending(order);
  const mayEdit = isPending && mayAdjustPrices('编辑');
  const isEmpty = !order.details.length;
  const submit = useSubmitPrices(adjustment);
  const take = useSteps(() => void renewOpened(adjustment));
  const menuStep = useMenuSteps(adjustment);
  const { apply, stop, remove } = tillPriceSteps();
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
        <TillPriceCard
          line={line}
          level={order.level}
          onPress={mayEdit ? () => openTillPriceLine(adjustment, line) : undefined}
          onRemove={mayEdit ? () => removeTillPriceLine(adjustment, line) : undefined}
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
                  arePricesWaiting(order)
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
