import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { CameraScanner } from '#/components/media/CameraScanner';
import { askText, confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { PickerRow } from '#/components/picker/PickerItem';
import { Scanner } from '#/devices/scanner/Scanner';
import { couponRows, usableBranches } from '#/screens/crm/coupon-query/couponRows';
import { couponReadByBarcode } from '#/screens/crm/coupon-query/couponService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { dispatch, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type CouponRecord, couponQuerySlice } from '#/trade/till/couponQuery';

const { setCouponQueryOrder, clear } = couponQuerySlice.actions;

/** Returns the coupon with the code. After a scan a sound reports the result. */
async function find(barcode: string, isScanned = false): Promise<CouponRecord> {
  try {
    const coupon = await couponReadByBarcode({ barcode });
    if (!coupon?.barcode) throw new Error($t({ defaultMessage: '未查询到该优惠券' }));
    if (isScanned) void Scanner.success();
    return coupon;
  } catch (error) {
    if (isScanned) void Scanner.error();
    throw error;
  }
}

/** Finds one coupon by its code. It stays on the screen until the user removes it. */
function CouponQuery() {
  const coupon = useStateOf(couponQuerySlice, ({ order }) => order) ?? {};
  const isFound = !!coupon.barcode;
  const { run: look } = useRequest(find, { onSuccess: (found) => void dispatch(setCouponQueryOrder(found)) });
  const type = async () => {
    const title = $t({ defaultMessage: '输入条码' });
    const barcode = await askText(title, { defaultValue: coupon.barcode ?? undefined, maxLength: 64 });
    if (barcode) await look(barcode);
  };
  const showBranches = () => Modal.alert($t({ defaultMessage: '券可用门店' }), usableBranches(coupon));
  const reset = async () => {
    if (await confirm($t({ defaultMessage: '确认重置查询吗？重置后可重新输入或扫码查询' }))) dispatch(clear());
  };
  const { above, below } = couponRows(coupon);
  return (
    <Page>
      <Scanner onSuccess={(code) => look(code, true)} />
      <ScrollView>
        <PickerRow
          required
          title={$t({ defaultMessage: '优惠券条码' })}
          extra={coupon.barcode || undefined}
          placeholder={$t({ defaultMessage: '点击输入条码' })}
          onPress={() => void type()}
        />
        {above.map(([title, text]) => (
          <ListItem key={title} title={title} extra={text ?? ''} />
        ))}
        <ListItem
          title={$t({ defaultMessage: '可用门店' })}
          extra={isFound ? $t({ defaultMessage: '点击查看' }) : ''}
          arrow={isFound}
          onPress={isFound ? showBranches : undefined}
        />
        {below.map(([title, text]) => (
          <ListItem key={title} title={title} extra={text ?? ''} />
        ))}
      </ScrollView>
      {isFound && <ConfirmFooter onPress={() => void reset()}>{$t({ defaultMessage: '重置查询' })}</ConfirmFooter>}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'crm/coupon-query/detail',
  component: CouponQuery,
  options: { title: $t({ defaultMessage: '优惠券查询' }), headerRight: () => <CameraScanner /> },
});
