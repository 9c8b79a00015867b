import { PickItem } from '#/components/picker/PickItem';
import { pickOptions } from '#/components/picker/pickers';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { type LeftOut, leftOutOptions } from '#/trade/stock/count/leftOutGoods';

interface Props {
  value: readonly Option<LeftOut>[];
  onChange: (chosen: Option<LeftOut>[]) => void;
}

/** The row with the goods that a count leaves out. */
export const LeftOutItem = ({ value, onChange }: Props) => (
  <PickItem
    title={$t({ defaultMessage: '过滤商品' })}
    extra={value.map(({ label }) => label).join($t({ defaultMessage: '、' }))}
    pick={() =>
      pickOptions<LeftOut>({ title: $t({ defaultMessage: '过滤商品' }), value, fetch: async () => leftOutOptions() })
    }
    onChange={onChange}
  />
);
