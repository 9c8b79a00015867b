import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { GoodsView } from '#/components/goods/GoodsView';
import { useLoad } from '#/components/hooks/useLoad';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Timer } from '#/components/page/Timer';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { InfoCard } from '#/documents/InfoCard';
import { useSteps } from '#/documents/steps';
import { $t } from '#/services/text/intl';
import {
  type ArrivalShop,
  arrivalFacts,
  awaitsShop,
  type GroupDistribution,
  isOrderingOver,
  keyOfArrival,
  pickEndText,
} from '#/trade/mall/arrival/arrival';
import type { ArrivalKind, ArrivingGoods } from '#/trade/mall/arrival/arrivalKind';
import { confirmStep, mayConfirm } from '#/trade/mall/arrival/confirmStep';
import { variantName } from '#/trade/mall/variantName';

interface Props {
  kind: ArrivalKind;
  row: GroupDistribution;
  branch?: ArrivalShop;
}

const shopName = ({ label, show_name }: ArrivalShop): string => (show_name ? `${label}(${show_name})` : label);

/** Goods that have arrived at a shop, with the button that tells the buyers. */
export function ArrivalDetail({ kind, row: opened, branch }: Props) {
  const [row, setRow] = useState(opened);
  const { promotion_id } = row;
  const goods = useLoad(async () => (await kind.goods?.({ promotion_id, branch_id: branch?.value })) ?? []);
  /** After a lost reply the arrival may already be confirmed. */
  const renew = async () => {
    const rows = await kind.find({ pending: null, branch_id: branch?.value, words: '' }).catch(() => []);
    const now = rows.find((each) => keyOfArrival(each) === keyOfArrival(row));
    if (now) setRow(now);
  };
  const take = useSteps(() => void renew());
  const step = confirmStep(kind, () => {}, true);
  const isOpen = awaitsShop(row);

  return (
    <Page>
      <Loaded from={goods}>
        {(lines) => (
          <ScrollView>
            {row.image?.url && (
              <Card>
                <ImagesGallery images={[{ id: String(row.image.id), url: row.image.url, deleted: false }]} />
              </Card>
            )}
            <InfoCard
              title={row.product_name ?? row.promotion_name}
              facts={[
                [$t({ defaultMessage: '提货门店' }), branch ? shopName(branch) : ''],
                ...arrivalFacts(row).map((fact) => fact && ([fact[0].replace(/[：:]\s*$/, ''), fact[1]] as const)),
                isOpen
                  ? [$t({ defaultMessage: '可确认时间' }), row.promotion_end]
                  : [$t({ defaultMessage: '确认时间' }), row.distributed_at],
                [$t({ defaultMessage: '提货截止时间' }), row.pick_end || pickEndText(row)],
              ]}
            />
            {kind.goods && <Card header={$t({ defaultMessage: '商品明细' })} />}
            {lines.map((line, place) => (
              <Line key={place} line={line} isOpen={isOpen} isLast={place === lines.length - 1} />
            ))}
          </ScrollView>
        )}
      </Loaded>
      {isOpen && mayConfirm(kind) && (
        <Timer.Provider>
          <Timer.Consumer>
            {() => (
              <ConfirmFooter
                disabled={!isOrderingOver(row)}
                onPress={() => void take(step, { shop: branch, rows: [row] })}
              >
                {$t({ defaultMessage: '确认' })}
              </ConfirmFooter>
            )}
          </Timer.Consumer>
        </Timer.Provider>
      )}
    </Page>
  );
}

const Line = ({ line, isOpen, isLast }: { line: ArrivingGoods; isOpen: boolean; isLast: boolean }) => (
  <GoodsView
    url={line.image?.url}
    itemName={variantName(line.product_name, line.variant)}
    bordered={!isLast}
    extra={
      isOpen
        ? [$t({ defaultMessage: '数量：{amount}' }, { amount: line.sum_of_amount })]
        : [
            $t({ defaultMessage: '待提货数量：{amount}' }, { amount: line.sum_of_un_pick_amount }),
            $t({ defaultMessage: '已提货数量：{amount}' }, { amount: line.sum_of_pick_amount }),
          ]
    }
  />
);
