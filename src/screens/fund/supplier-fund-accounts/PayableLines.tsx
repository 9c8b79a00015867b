import { Money } from '#/components/money/Money';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { InfoCard } from '#/documents/InfoCard';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { OUTSIDE_FEES, WITH_FEES } from '#/trade/fund/supplier/quickOrderTypes';
import type { SupplierPayableOrder } from '#/trade/fund/supplier/supplierFundService';

/** What a payable is made of: its business documents where they are of several kinds, and its lines. */
export function PayableLines({ order }: { order: SupplierPayableOrder }) {
  const { quick_order_type, quick_order_info, payable_order_details: lines = [] } = order;
  const documents = (quick_order_type === WITH_FEES && quick_order_info?.common_business_infos) || [];
  return (
    <>
      <WhiteSpace />
      {documents.map(({ order_type, id, money: amount }) => (
        <InfoCard
          key={id}
          facts={[
            [
              $t({ defaultMessage: '{label}：{value}' }, { label: inWords(order_type), value: id }),
              <Money key="" size="sm" price={amount} />,
            ],
          ]}
        />
      ))}
      {lines.map(({ item_name, amount, item_price, quantity, item_unit }, index) => {
        // Other languages set the word apart from the number that it usually follows.
        const unit = item_unit || $t({ defaultMessage: '个' }).trim();
        const isCounted = quick_order_type !== OUTSIDE_FEES && quantity !== undefined;
        return (
          <InfoCard
            key={index}
            facts={[
              [item_name, <Money key="" size="sm" price={amount} />],
              isCounted && [
                $t({ defaultMessage: '{price}元/{unit}' }, { price: twoDecimals(item_price), unit }),
                `${quantity}/${unit}`,
              ],
            ]}
          />
        );
      })}
    </>
  );
}
