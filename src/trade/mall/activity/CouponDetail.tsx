import dayjs from 'dayjs';
import { FormSection } from '#/components/form/FormSection';
import { type FormRow, picked } from '#/components/form/formRows';
import { pickOption } from '#/components/picker/pickers';
import { serverNow } from '#/services/http/serverClock';
import { couponLabelPage } from '#/services/mall/zorvaneMallService';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  type CouponSetting,
  couponProblem,
  MOST_COUPONS,
  newCoupon,
  openCoupon,
  storedCoupon,
} from '#/trade/mall/activity/couponSetting';
import { entryGroups } from '#/trade/mall/activity/entryGroups';
import { numberRow } from '#/trade/mall/activity/rows';

export interface CouponParams {
  item?: CouponSetting[];
  disabled?: boolean;
  onChange: (coupons: CouponSetting[]) => void;
}

const pickCoupon = ({ id, name }: CouponSetting, chosen: readonly CouponSetting[]) =>
  pickOption<number>({
    title: $t({ defaultMessage: '选择赠送内容' }),
    value: id ? { value: id, label: name ?? '' } : undefined,
    fetch: () =>
      couponLabelPage({
        page_number: 1,
        page_size: 9999,
        except_categories: ['RANDOM_PRESET'],
        enable: true,
        select_coupon_ids: chosen.flatMap((coupon) => (coupon.id ? [Number(coupon.id)] : [])),
        select_coupon_id: id,
      }),
  });

const rowsOf = (coupon: CouponSetting, all: readonly CouponSetting[]): FormRow<CouponSetting>[] => {
  const isDated = coupon.time_type === 'day_time';
  const placeholder = $t({ defaultMessage: '输入数量' });
  return [
    {
      type: 'choice',
      title: $t({ defaultMessage: '优惠券' }),
      text: coupon.name,
      open: () => picked(pickCoupon(coupon, all), (_, { value, label }) => ({ id: value, name: label })),
    },
    numberRow('amount', coupon, 'amount', $t({ defaultMessage: '赠券数量' }), { placeholder, bounds: [1, 50] }),
    {
      type: 'options',
      title: $t({ defaultMessage: '有效期类型' }),
      options: [
        { value: 'day_time', label: $t({ defaultMessage: '指定日期' }) },
        { value: 'period', label: $t({ defaultMessage: '指定周期' }) },
      ],
      value: coupon.time_type,
      follow: (_, type) => ({ time_type: type as CouponSetting['time_type'] }),
    },
    {
      type: 'date',
      title: $t({ defaultMessage: '开始日期' }),
      field: 'effective_start',
      visible: isDated,
      minDate: dayjs(serverNow()).format('YYYY-MM-DD'),
    },
    {
      type: 'date',
      title: $t({ defaultMessage: '最后有效期' }),
      field: 'effective_end',
      visible: isDated,
      minDate: dayjs(serverNow()).format('YYYY-MM-DD'),
    },
    numberRow('amount', coupon, 'start_days', $t({ defaultMessage: '发券后N天' }), { visible: !isDated, placeholder }),
    numberRow('amount', coupon, 'days', $t({ defaultMessage: '有效天数' }), {
      visible: !isDated,
      placeholder,
      bounds: [1],
    }),
  ];
};

interface Coupons {
  coupons: CouponSetting[];
}

/** The coupons that an activity gives. */
export function CouponDetail({ navigation, route: { params } }: ScreenProps<CouponParams>) {
  const { item = [], disabled = false, onChange } = params;
  return (
    <FormSection<Coupons>
      navigation={navigation}
      value={{ coupons: item.map(openCoupon) }}
      onChange={({ coupons }) => onChange(coupons.map(storedCoupon))}
      check={({ coupons }) => couponProblem(coupons)}
      readOnly={disabled}
      keepsButton
      action={$t({ defaultMessage: '确定' })}
      groups={({ coupons }, change) =>
        entryGroups<Coupons, CouponSetting>({
          entries: coupons,
          rows: (coupon) => rowsOf(coupon, coupons),
          put: (held, update) => ({ coupons: update(held.coupons) }),
          change,
          fresh: newCoupon,
          most: MOST_COUPONS,
          add: $t({ defaultMessage: '新增优惠券' }),
          remove: $t({ defaultMessage: '删除优惠券' }),
          locked: disabled,
        })
      }
    />
  );
}
