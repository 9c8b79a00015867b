import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { goodsGroup } from '#/components/input/goodsGroup';
import { SetAmount } from '#/components/input/SetAmount';
import { Modal } from '#/components/overlay/Modal';
import { askAbove } from '#/components/overlay/overlayHost';
import { Popup } from '#/components/overlay/Popup';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { OrderTerms } from '#/documents/OrderTerms';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { quantityIn } from '#/services/documents/quantityText';
import { shownTotals } from '#/services/documents/statistics';
import { quotient, sum, toMultiple } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { centreStockText } from '#/trade/requisition/centreStockText';
import { type Kit, kitLines } from '#/trade/requisition/kits';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { RequestLinePrice } from '#/trade/requisition/RequestLinePrice';
import { REQUESTED_FIELDS, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { allowedCount, DIRECT_SALE, FORCED } from '#/trade/requisition/requestQuantity';
import { quantityRules, type Requisition, requestPrice } from '#/trade/requisition/requisition';

interface Opening {
  requisition: Requisition;
  kit: Kit;
  /** The changed line with its new quantity. The sheet shows it first. */
  line: RequestOrderLine;
}

function stockText(part: Kit['parts'][number] | undefined, { itemUseRate, itemUseUnit }: RequestOrderLine) {
  const inUse = (stock: number) => quantityIn(quotient(stock, itemUseRate || 1), itemUseUnit);
  return part && centreStockText(part.itemCenterInventoryQty, inUse);
}

interface Props extends Opening {
  onAnswer: (lines?: RequestOrderLine[]) => void;
  onClosed: () => void;
}

function KitSheet({ requisition, kit, line: changed, onAnswer, onClosed }: Props) {
  const [lines, setLines] = useState(() => kitLines(kit, changed, requisition.get()));
  const [isOpen, setOpen] = useState(true);
  const { policy, requestOrderType } = requisition.get();
  const { setting } = getSession();
  const authority = requestPrice(requisition.get());
  const asked = kit.parts.find((part) => part.itemNum === changed.itemNum) ?? kit.kit;
  const facts = useGoodsLayout('replenishment', asked, undefined, requestOrderType === DIRECT_SALE);
  const ordered = lines.filter(({ count }) => count > 0);

  const close = (answer?: RequestOrderLine[]) => {
    if (!isOpen) return;
    setOpen(false);
    onAnswer(answer);
  };
  const change = (line: RequestOrderLine, wanted: number, kind: 'add' | 'subtract' | 'input') => {
    const allowed = allowedCount(line, wanted, kind, quantityRules(requisition.get(), line));
    if (typeof allowed === 'string') return Modal.error(allowed);
    if (allowed.notice) Modal.error(allowed.notice);
    const counted = atRequestPolicyPrice({ ...line, count: allowed.count }, policy, setting);
    setLines((now) => now.map((each) => (each.itemNum === line.itemNum ? counted : each)));
  };
  const finish = () => {
    const multiple = kit.kit.dcmRequestMultiple || 0;
    // Adds counts of different units, as the multiple applies to all parts together.
    const quantity = sum(ordered.map((line) => line.count));
    if (requestOrderType !== FORCED && multiple && toMultiple(quantity, multiple, 'up') !== quantity)
      return Modal.error($t({ defaultMessage: '订购数量不符合要求，小计数量必须为{multiple}的倍数' }, { multiple }));
    close(lines);
  };

  return (
    <Popup
      closeIcon
      // The second press of a double tap on the cart hits the mask, and must not close the sheet.
      maskClosable={false}
      title={kit.kit.itemName}
      visible={isOpen}
      onClose={() => close()}
      onAnimationEnd={(opened) => opened || onClosed()}
      footer={
        <ActionFooter
          hidable
          {...shownTotals(ordered, may(authority), REQUESTED_FIELDS)}
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => close() },
            { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: finish },
          ]}
        />
      }
    >
      <View style={styles.asked}>
        <Text color="dark">
          {changed.itemNum === kit.kit.itemNum
            ? $t({ defaultMessage: '请确认组合内各商品的数量' })
            : $t(
                { defaultMessage: '{itemName}属于组合“{kit}”，请一起确认组合内各商品的数量' },
                { itemName: changed.itemName, kit: kit.kit.itemName },
              )}
        </Text>
        {facts}
      </View>
      {lines.map((line) => {
        const stock = stockText(
          kit.parts.find(({ itemNum }) => itemNum === line.itemNum),
          line,
        );
        return (
          <View key={line.itemNum} {...goodsGroup(line.itemName)} style={styles.row}>
            <View style={styles.facts}>
              <Text size="h3" color="dark" fontWeight="bold">
                {line.itemName}
              </Text>
              <Text color="grey">{$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' })}</Text>
              <RequestLinePrice line={line} authority={authority} />
              {stock && <Text color="grey">{$t({ defaultMessage: '中心库存：{stock}' }, { stock })}</Text>}
              {requestOrderType !== FORCED && (
                <OrderTerms multiple={line.dcmRequestMultiple} least={line.requestLowerLimit} />
              )}
            </View>
            <SetAmount
              {...quantityBounds('request', setting)}
              value={line.count}
              radix={(requestOrderType !== FORCED && line.dcmRequestMultiple) || 1}
              onChange={(wanted, kind) => change(line, wanted, kind)}
            />
          </View>
        );
      })}
    </Popup>
  );
}

/** Asks for the quantities of a kit's parts. Resolves to their lines, or to nothing when the user cancels. */
export const askForKit = (opening: Opening): Promise<RequestOrderLine[] | undefined> =>
  askAbove((asked) => <KitSheet {...opening} {...asked} />);

const styles = StyleSheet.create({
  asked: { paddingHorizontal: whitespace_lg, paddingTop: whitespace, gap: whitespace_xs },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
  },
  facts: { flexShrink: 1, gap: whitespace_xs },
});
