import dayjs from 'dayjs';
import { StyleSheet } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { LineCount } from '#/documents/LineCount';
import { namesFact } from '#/documents/namesFact';
import { OrderNotes } from '#/documents/OrderNotes';
import { KeepChanges } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { PriceLineCard } from '#/screens/vio/supplier-price-adjust/PriceLineCard';
import { goodsToday } from '#/services/goods/goodsToday';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { SupplierAdjustmentLine, SupplierAdjustmentOrder } from '#/trade/purchase/priceAdjustment/priceAdjust';
import {
  changePriceOrder,
  isSupplierAdjustmentPending,
  mayEditPrices,
  PRICE_AUDIT,
  type PriceAdjustment,
  priceAdjustKind,
  removePriceLine,
  usePriceAdjustment,
  usePriceOrder,
} from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import { searchGoodsToAdjust } from '#/trade/purchase/priceAdjustment/priceAdjustService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

const TIME = 'YYYY-MM-DD HH:mm:ss';

interface HeadProps {
  adjustment: PriceAdjustment;
  editable: boolean;
}

/** Shows the supplier and the branches of the new prices, and edits their date and notes. */
function PriceHead({ adjustment, editable }: HeadProps) {
  const order = usePriceOrder(adjustment);
  const branches = order.appliedBranchs.map(({ branchName }) => branchName).join(',');
  const [signer, ...signed] = isSupplierAdjustmentPending(order)
    ? [$t({ defaultMessage: '制单人' }), order.orderCreator, order.orderCreateTime]
    : [$t({ defaultMessage: '审核人' }), order.orderAuditor, order.orderAuditTime];
  return (
    <>
      <InfoCard
        facts={[
          !!order.orderFid && [$t({ defaultMessage: '单据号' }), order.orderFid],
          [$t({ defaultMessage: '供应商' }), order.supplierName],
          namesFact($t({ defaultMessage: '应用门店' }), branches || $t({ defaultMessage: '所有门店' })),
          [signer!, signed.filter(Boolean).join(' · ')],
        ]}
      />
      <List style={styles.date}>
        <DatePickerItem
          title={$t({ defaultMessage: '生效时间' })}
          mode="date"
          format={TIME}
          minDate={dayjs().startOf('day').toDate()}
          disabled={!editable}
          value={order.supplierAdjustmentEffectiveDate}
          onChange={(date) => changePriceOrder(adjustment, { supplierAdjustmentEffectiveDate: date })}
        />
      </List>
      <OrderNotes
        order={order}
        onChange={(changes) => changePriceOrder(adjustment, changes)}
        editable={editable}
        imagesTitle={$t({ defaultMessage: '附件' })}
        placeholder={$t({ defaultMessage: '输入订单备注' })}
      />
    </>
  );
}

/** Reads the current goods of a line, whose units can be used for the price. */
async function readGoods({ branchNum, supplierNum }: SupplierAdjustmentOrder, item: SupplierAdjustmentLine) {
  const missing = $t({ defaultMessage: '商品档案获取失败' });
  return { item, goods: await goodsToday(searchGoodsToAdjust, item, { branchNum, supplierNum }, missing) };
}

/** Shows a price adjustment of a supplier. */
function PriceOrder() {
  const adjustment = usePriceAdjustment();
  const order = usePriceOrder(adjustment);
  const editable = mayEditPrices(order);
  const mayAudit = useMay(PRICE_AUDIT);
  const submit = useDocumentSubmit(priceAdjustKind, adjustment, ({ clear }) => {
    // The screen of an opened order would show its old state, so it is replaced.
    const show = adjustment.key ? replace : navigate;
    const title = $t({ defaultMessage: '操作成功' });
    show('vio/supplier-price-adjust/result', { type: 'success', title, needClear: clear });
  });
  const { run: open } = useRequest(readGoods, {
    onSuccess: (line) => navigate('vio/supplier-price-adjust/edit', { ...line, doc: adjustment.key }),
  });
  const disabled = !order.supplierAdjustmentDetails.length;

  return (
    <KeepChanges document={adjustment}>
      <DocumentScreen
        lines={order.supplierAdjustmentDetails}
        extraData={editable}
        keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
        renderLine={(line) => (
          <PriceLineCard
            line={line}
            onPress={() => void open(order, line)}
            onRemove={editable ? () => removePriceLine(adjustment, line) : undefined}
          />
        )}
        head={<PriceHead adjustment={adjustment} editable={editable} />}
        footer={
          <ActionFooter
            left={<LineCount count={order.supplierAdjustmentDetails.length} />}
            actions={
              isSupplierAdjustmentPending(order)
                ? saveAndAudit(submit, { maySave: editable, mayAudit, disabled })
                : [{ text: $t({ defaultMessage: '已审核' }), type: 'primary', disabled: true, onPress: () => {} }]
            }
          />
        }
      />
    </KeepChanges>
  );
}

const styles = StyleSheet.create({ date: { marginBottom: whitespace } });

export const StackScreen = defineScreen({
  name: 'vio/supplier-price-adjust/order',
  component: PriceOrder,
  options: { title: $t({ defaultMessage: '清单' }) },
});
