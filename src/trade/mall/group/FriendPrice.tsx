import { FormSection } from '#/components/form/FormSection';
import type { FormRow } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { readwecomsuit } from '#/services/mall/mallSettings';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasBegun } from '#/trade/mall/activity/activity';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { fromTenths, tenths } from '#/trade/mall/activity/rate';
import { discountSent, type FriendDiscount, type GroupActivity } from '#/trade/mall/group/groupActivity';

/** Both values stay while the other one counts. */
interface Price extends FriendDiscount {
  isOn: boolean;
}

const openPrice = (stored: FriendDiscount | null | undefined): Price => ({
  discount_type: 'discount_rate',
  ...stored,
  isOn: !!stored,
  discount_rate: stored?.discount_rate || 1,
  discount_money: stored?.discount_money ?? 0,
});

const priceIn = ({ isOn, ...price }: Price): FriendDiscount | null => (isOn ? discountSent(price) : null);

const valueRow = ({ discount_type, discount_rate, isOn }: Price): FormRow<Price> =>
  discount_type === 'discount_money'
    ? {
        type: 'number',
        title: $t({ defaultMessage: '活动价基础减价设置' }),
        visible: isOn,
        field: 'discount_money',
        precision: 2,
      }
    : {
        type: 'number',
        title: $t({ defaultMessage: '活动价折扣设置（如9折输入9）' }),
        visible: isOn,
        precision: 1,
        bounds: [1, 10],
        value: tenths(discount_rate),
        follow: (_, typed) => ({ discount_rate: fromTenths(typed) }),
      };

/** What those pay who are in a group of the enterprise WeChat. */
export function FriendPrice({ navigation, route: { params } }: ScreenProps<ItemParams<GroupActivity>>) {
  const { item, onChange } = params;
  const found = useLoad(async () => ({ hasSuite: !!(await readwecomsuit()) }));
  return (
    <Loaded from={found}>
      {({ hasSuite }) => (
        <FormSection
          navigation={navigation}
          value={openPrice(item.we_com_discount_param)}
          onChange={(price) => onChange({ ...item, we_com_discount_param: priceIn(price) })}
          readOnly={params.readOnly || hasBegun(item)}
          action={$t({ defaultMessage: '确定' })}
          refuse={({ isOn }) =>
            isOn && !hasSuite ? $t({ defaultMessage: '检测到你未安装企业微信不支持启用该功能' }) : undefined
          }
          groups={(price) => [
            {
              title: $t({ defaultMessage: '当群友价价格最低时引导加群展示群友价' }),
              rows: [
                { type: 'switch', title: $t({ defaultMessage: '启用群友价' }), field: 'isOn' },
                {
                  type: 'options',
                  title: $t({ defaultMessage: '群友价折扣（活动价基础）' }),
                  visible: price.isOn,
                  options: [
                    { value: 'discount_rate', label: $t({ defaultMessage: '活动价折扣' }) },
                    { value: 'discount_money', label: $t({ defaultMessage: '活动价减价' }) },
                  ],
                  value: price.discount_type,
                  follow: (_, type) => ({ discount_type: type as Price['discount_type'] }),
                },
                valueRow(price),
              ],
            },
          ]}
        />
      )}
    </Loaded>
  );
}
