import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { VirtualList } from '#/components/list/VirtualList';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import type { Fact } from '#/documents/DocumentRow';
import { InfoCard } from '#/documents/InfoCard';
import { ListRow } from '#/documents/list/ListRow';
import { type Step, useSteps } from '#/documents/steps';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';
import { appliedBranchNames } from '#/trade/till/branchesWithTills';
import { Figures } from '#/trade/till/Figures';
import type { Promotion } from '#/trade/till/promotion/promotion';
import { exceptionsOf, promotedKey } from '#/trade/till/promotion/promotionGoods';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { nameList } from '#/trade/till/promotion/promotionRows';
import type { LineOf } from '#/trade/till/promotion/promotionRules';
import { promotionSteps } from '#/trade/till/promotion/promotionSteps';
import { activeWeekdays } from '#/trade/till/promotion/weekdays';

export interface PromotionDetailParams {
  id: string;
  /** Opened from an analysis: shows the number as the title, and hides the button that voids the promotion. */
  isFromAnalysis?: boolean;
}

interface Props<Order extends Promotion> extends PromotionDetailParams {
  navigation: ScreenNavigation;
  kind: PromotionKind<Order>;
}

/** A saved promotion with its actions. */
export function PromotionDetail<Order extends Promotion>(props: Props<Order>) {
  const { id } = props;
  const { read } = props.kind.calls;
  const found = useLoad(() => read(id), [id, read]);
  return (
    <Loaded from={found}>{(order) => <Body {...props} order={order} reload={() => void found.reload()} />}</Loaded>
  );
}

interface BodyProps<Order extends Promotion> extends Omit<Props<Order>, 'id'> {
  order: Order;
  reload: () => void;
}

function Body<Order extends Promotion>({ navigation, kind, order, reload, isFromAnalysis }: BodyProps<Order>) {
  const take = useSteps(reload);
  const steps = promotionSteps(kind);
  const action = (step: Step<Order>, isHere = true) => ({
    title: step.text,
    disabled: !isHere || !step.isOffered(order),
    onPress: () => void take(step, order),
  });
  useHeaderActions(navigation, [action(steps.cancel, !isFromAnalysis), action(steps.remove)]);

  return (
    <Page>
      <VirtualList
        data={kind.excepts(order) ? [] : (order.details as LineOf<Order>[])}
        extraData={order}
        keyExtractor={promotedKey}
        ListHeaderComponent={<Overview kind={kind} order={order} />}
        renderItem={({ item: line }) => {
          const stop = steps.stopLine(line);
          const isStoppable = stop.isOffered(order);
          return (
            <ListRow actions={isStoppable ? [{ text: stop.text, onPress: () => void take(stop, order) }] : undefined}>
              <Card>
                <Text size="h3" color="dark" fontWeight="bold">
                  {line.cancel && <Text color="error">{$t({ defaultMessage: '[已中止]' })}</Text>}
                  {line.posVariant.itemName}
                </Text>
                <Figures of={kind.lineFigures(line, order)} />
              </Card>
            </ListRow>
          );
        }}
      />
      {steps.audit.isOffered(order) && (
        <ConfirmFooter onPress={() => void take(steps.audit, order)}>{steps.audit.text}</ConfirmFooter>
      )}
    </Page>
  );
}

/** Returns the names of the included or excluded branches. An empty list of exclusions excludes none. */
const branchNames = ({ appliedBranch, exceptBranch }: Promotion): string =>
  exceptBranch && !appliedBranch.length ? $t({ defaultMessage: '无' }) : appliedBranchNames(appliedBranch);

/** Shows the period, the members, the branches and the benefits of a promotion. */
function Overview<Order extends Promotion>({ kind, order }: { kind: PromotionKind<Order>; order: Order }) {
  const excepted = nameList(exceptionsOf(kind, order).map(({ itemName }) => itemName));
  const scope: (Fact | false)[] = [
    order.itemCategory.length > 0 && [
      $t({ defaultMessage: '应用类别' }),
      nameList(order.itemCategory.map(({ posItemTypeName }) => posItemTypeName)),
    ],
    order.suppliers.length > 0 && [
      $t({ defaultMessage: '应用供应商' }),
      nameList(order.suppliers.map(({ supplierName }) => supplierName)),
    ],
    kind.excepts(order) && !!excepted && [$t({ defaultMessage: '例外商品' }), excepted],
  ];
  return (
    <>
      <InfoCard
        title={$t({ defaultMessage: '促销信息' })}
        facts={[
          [$t({ defaultMessage: '促销单号' }), order.no],
          ...(kind.headFacts?.(order) ?? []),
          [$t({ defaultMessage: '开始日期' }), order.dateFrom],
          [$t({ defaultMessage: '结束日期' }), order.dateTo],
          [$t({ defaultMessage: '开始时间' }), order.timeFrom],
          [$t({ defaultMessage: '结束时间' }), order.timeTo],
          [$t({ defaultMessage: '星期' }), activeWeekdays(order)],
        ]}
      />
      <InfoCard
        title={$t({ defaultMessage: '会员详情' })}
        facts={[
          [$t({ defaultMessage: '仅使用会员卡' }), yesOrNo(order.cardOnly)],
          ...(kind.memberFacts?.(order) ?? []),
          order.levels.length > 0 && [
            $t({ defaultMessage: '应用会员等级' }),
            nameList(order.levels.map(({ label }) => label)),
          ],
          order.cardType.length > 0 && [
            $t({ defaultMessage: '储值卡类型' }),
            nameList(order.cardType.map(({ typeName }) => typeName)),
          ],
        ]}
      />
      <InfoCard
        title={order.exceptBranch ? $t({ defaultMessage: '例外门店' }) : $t({ defaultMessage: '应用门店' })}
        facts={[['', branchNames(order)]]}
      />
      <InfoCard facts={[[$t({ defaultMessage: '促销类型' }), kind.typeName(order)], ...kind.facts(order), ...scope]} />
    </>
  );
}
