import { Money } from '#/components/money/Money';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { InfoCard } from '#/documents/InfoCard';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { OUTSIDE_FEES, WITH_FEES } from '#/trade/fund/supplier/quickOrderTypes';
import type { SupplierPayableOrder } from '#/trade/fund/supplier/supplierFundService';

/** Shows the lines of a payable, and its business documents if they are of several kinds. */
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
        // Other languages have a space before the unit, which usually follows a number.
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
