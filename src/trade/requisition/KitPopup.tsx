import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { SetAmount } from '#/components/input/SetAmount';
import { Modal } from '#/components/overlay/Modal';
import { addOverlay, removeOverlay } from '#/components/overlay/overlayHost';
import { Popup } from '#/components/overlay/Popup';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { orderStatistic } from '#/services/documents/statistics';
import { quotient, round, toMultiple } from '#/services/numbers/round';
import { authUser } from '#/services/rights/authority';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Kit } from '#/trade/requisition/kits';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import { RequestLinePrice } from '#/trade/requisition/RequestLinePrice';
import { createRequestLine, type RequestOrderLine } from '#/trade/requisition/requestLine';
import {
  allowedCount,
  centreStock,
  DIRECT_SALE,
  FORCED,
  type QuantityRules,
} from '#/trade/requisition/requestQuantity';
import { type Requisition, requestPrice } from '#/trade/requisition/requisition';

interface Opening {
  requisition: Requisition;
  kit: Kit;
  /** The goods whose quantity is being changed. It comes first. */
  itemNum: number;
  /** Plus was pressed. */
  isAdded: boolean;
}

/** The parts of a kit as lines. A text says why the kit can't be ordered. */
function partLines({ requisition, kit, itemNum, isAdded }: Opening): RequestOrderLine[] | string {
  const { details, policy, requestOrderType } = requisition.get();
  const { setting } = getSession();
  const lines: RequestOrderLine[] = [];
  for (const part of kit.parts) {
    const isBegun = isAdded && part.itemNum === itemNum && !!part.dcmRequestMultiple;
    const line = details.get(part.itemNum) ?? atRequestPolicyPrice(createRequestLine(part, isBegun), policy, setting);
    const stock = centreStock(line);
    if (isBegun && !details.has(part.itemNum) && requestOrderType !== FORCED && stock < line.count)
      return $t(
        { defaultMessage: '不可以超过中心库存{stock}' },
        { stock: `${round(stock, 3, 'halfUp')}${line.itemUseUnit}` },
      );
    lines.push({ ...line, parentItemNum: kit.kit.itemNum });
  }
  return [...lines.filter((line) => line.itemNum === itemNum), ...lines.filter((line) => line.itemNum !== itemNum)];
}

function stockText(part: Kit['parts'][number] | undefined, { itemUseRate, itemUseUnit }: RequestOrderLine) {
  const { requestCenterInvenoryIgnore, showCenterInventoryName } = getSession().setting;
  if (!part || requestCenterInvenoryIgnore) return undefined;
  const stock = part.itemCenterInventoryQty ?? 0;
  if (!showCenterInventoryName) return `${round(quotient(stock, itemUseRate || 1), 3, 'halfUp')}${itemUseUnit}`;
  return stock > 0 ? $t({ defaultMessage: '有货' }) : $t({ defaultMessage: '无货' });
}

interface Props extends Opening {
  begun: RequestOrderLine[];
  onAnswer: (lines?: RequestOrderLine[]) => void;
  onClosed: () => void;
}

function KitSheet({ requisition, kit, itemNum, begun, onAnswer, onClosed }: Props) {
  const [lines, setLines] = useState(begun);
  const [isOpen, setOpen] = useState(true);
  const { policy, requestOrderType } = requisition.get();
  const { setting, user } = getSession();
  const rules: QuantityRules = { setting, orderType: requestOrderType };
  const authority = requestPrice(requisition.get());
  const asked = kit.parts.find((part) => part.itemNum === itemNum) ?? kit.kit;
  const facts = useGoodsLayout('replenishment', asked, undefined, requestOrderType === DIRECT_SALE);
  const ordered = lines.filter(({ count }) => count > 0);
  const { money, count, amount } = orderStatistic(ordered, { price: 'itemUsePrice', quantity: 'count' });

  const close = (answer?: RequestOrderLine[]) => {
    if (!isOpen) return;
    setOpen(false);
    onAnswer(answer);
  };
  const change = (line: RequestOrderLine, wanted: number, kind: 'add' | 'subtract' | 'input') => {
    const allowed = allowedCount(line, wanted, kind, rules);
    if (typeof allowed === 'string') return Modal.error(allowed);
    if (allowed.notice) Modal.error(allowed.notice);
    const changed = atRequestPolicyPrice({ ...line, count: allowed.count }, policy, setting);
    setLines((now) => now.map((each) => (each.itemNum === line.itemNum ? changed : each)));
  };
  const finish = () => {
    const multiple = kit.kit.dcmRequestMultiple || 0;
    if (requestOrderType !== FORCED && multiple && toMultiple(amount, multiple, 'up') !== amount)
      return Modal.error($t({ defaultMessage: '订购数量不符合要求，小计数量必须为{multiple}的倍数' }, { multiple }));
    close(lines);
  };

  return (
    <Popup
      closeIcon
      title={kit.kit.itemName}
      visible={isOpen}
      onClose={() => close()}
      onAnimationEnd={(opened) => opened || onClosed()}
      footer={
        <ActionFooter
          hidable
          money={authUser(user.privileges, authority) ? money : '***'}
          count={count}
          amount={amount}
          actions={[
            { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => close() },
            { text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: finish },
          ]}
        />
      }
    >
      <View style={styles.asked}>{facts}</View>
      {lines.map((line) => {
        const stock = stockText(
          kit.parts.find(({ itemNum }) => itemNum === line.itemNum),
          line,
        );
        return (
          <View key={line.itemNum} style={styles.row}>
            <View style={styles.facts}>
              <Text size="h3" color="dark" fontWeight="bold">
                {line.itemName}
              </Text>
              <Text color="grey">{$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' })}</Text>
              {stock && <Text color="grey">{$t({ defaultMessage: '中心库存：{stock}' }, { stock })}</Text>}
              <RequestLinePrice line={line} authority={authority} />
            </View>
            <SetAmount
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

/** Asks for the parts of a kit together. Resolves to their lines, or to nothing when the user leaves it. */
export function askForKit(opening: Opening): Promise<RequestOrderLine[] | undefined> {
  const begun = partLines(opening);
  if (typeof begun === 'string') {
    Modal.error(begun);
    return Promise.resolve(undefined);
  }
  return new Promise((resolve) => {
    const key = addOverlay(
      <KitSheet {...opening} begun={begun} onAnswer={resolve} onClosed={() => removeOverlay(key)} />,
    );
  });
}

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
