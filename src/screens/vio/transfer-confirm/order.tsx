import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { CheckAll } from '#/components/input/CheckAll';
import { TabBar } from '#/components/page/TabBar';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { findLines, type LineTab, receivedLinesOfTab } from '#/screens/vio/transfer-confirm/findLines';
import { receivedDocuments, showTransferReceiptDone } from '#/screens/vio/transfer-confirm/receiptDone';
import { TransferReceiptActions } from '#/screens/vio/transfer-confirm/TransferReceiptActions';
import { TransferReceiptLineCard } from '#/screens/vio/transfer-confirm/TransferReceiptLineCard';
import { keyWithUnit } from '#/services/documents/lineKey';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { askToTickAll, countedByTicks } from '#/trade/receiving/ticking';
import { isTransferIn } from '#/trade/transfer/in/chainTransferService';
import { receiptPriceAuthority, useTransferReceipt } from '#/trade/transfer/in/receiptDocument';
import { transferReceiptKind } from '#/trade/transfer/in/receiptKind';
import { arrivingTransfers, packsOf, receivingRules } from '#/trade/transfer/in/receiptLines';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { splitReceipt } from '#/trade/transfer/in/splitReceipt';

const tabs = (): { key: LineTab; title: string }[] => [
  { key: 'open', title: $t({ defaultMessage: '未收货' }) },
  { key: 'received', title: $t({ defaultMessage: '已收货' }) },
  { key: 'all', title: $t({ defaultMessage: '全部' }) },
];

/** Returns the text of an empty tab, which says where the received goods are. */
function emptyText(tab: LineTab, order: ReceivedOrder | undefined): string | undefined {
  if (tab === 'open') return $t({ defaultMessage: '商品已全部收货' });
  return order?.orderStateType === 2 ? $t({ defaultMessage: '之前收到的商品在调入单中' }) : undefined;
}

/** Shows the goods of one or several transfers in one list to tick off. */
function ReceiptOrder() {
  const { document, state, first, isDone, setLine, setLines } = useTransferReceipt();
  const user = useSession((session) => session.user);
  const [activeTab, setActiveTab] = useState(isDone ? 2 : 0);
  const { items } = state;
  const { isFixed } = receivingRules();
  const hasAll = items.length > 0 && items.every(({ confirmed }) => confirmed);
  const { wholeNumber, zeroNumber } = packsOf(items);

  const submit = useDocumentSubmit(transferReceiptKind, document, ({ doc, how, clear }) => {
    const needsSignature = how.audit && isTransferIn(first?.orderFid) && getSession().setting.appInOrderElectronicSign;
    if (!needsSignature) {
      return showTransferReceiptDone($t({ defaultMessage: '提交成功' }), { ...receivedDocuments(doc, how), clear });
    }
    const audited = splitReceipt(doc);
    // Audited documents need no draft.
    clear();
    replace('vio/transfer-confirm/sign', {
      orderFids: audited.map(({ orderFid }) => orderFid),
      branchNum: audited[0]!.branchNum,
    });
  });

  /** Shows the tab with the scanned goods, which may have been ticked before. */
  const showScanned = (code: string) => {
    const holds = ({ key }: { key: LineTab }) => findLines(receivedLinesOfTab(items, key), code).length > 0;
    const tab = holds(tabs()[activeTab]!) ? activeTab : tabs().findIndex(holds);
    if (tab < 0) return Scanner.refuse($t({ defaultMessage: '条码{code}无匹配商品' }, { code }));
    void Scanner.success();
    setActiveTab(tab);
  };
  const selectAll = async () => {
    const ticked = items.map((line) => arrivingTransfers.tick(line, isFixed || !hasAll, first?.beginsEmpty));
    if (isFixed || hasAll || (await askToTickAll(countedByTicks(items, ticked)))) setLines(ticked);
  };
  const open = (item: ReceivedLine) =>
    first &&
    navigate('vio/transfer-confirm/detail', {
      item,
      order: first,
      fromCenterBranch: state.outBranchNum === user.centerBranchNum,
      editable: !isDone && !isFixed,
      onConfirm: setLine,
    });

  return (
    <DocumentScreen
      scans
      onScan={showScanned}
      find={findLines}
      bar={<TabBar tabs={tabs()} activeTab={activeTab} onChange={(_, index) => setActiveTab(index)} />}
      head={
        <InfoCard
          facts={[
            [$t({ defaultMessage: '调出门店' }), state.outBranchName],
            [
              $t({ defaultMessage: '单据' }),
              state.orders.size > 1
                ? $t({ defaultMessage: '{count}单' }, { count: state.orders.size })
                : (first?.orderFid ?? ''),
            ],
          ]}
        />
      }
      lines={receivedLinesOfTab(items, tabs()[activeTab]!.key)}
      empty={items.length > 0 ? emptyText(tabs()[activeTab]!.key, first) : undefined}
      keyExtractor={keyWithUnit}
      renderLine={(line) => (
        <TransferReceiptLineCard
          item={line}
          authority={receiptPriceAuthority(first)}
          done={isDone}
          onPress={open}
          onChange={(ticked, confirmed) => setLine(arrivingTransfers.tick(ticked, confirmed, first?.beginsEmpty))}
        />
      )}
      footer={
        <ActionFooter
          left={
            <View style={styles.left}>
              {!isDone && <CheckAll checked={hasAll} onPress={() => void selectAll()} />}
              <Text size="md" color="dark">
                {$t({ defaultMessage: '整件：{whole} 散件：{single}' }, { whole: wholeNumber, single: zeroNumber })}
              </Text>
            </View>
          }
          actions={saveAndAudit(submit, {
            maySave: !isDone,
            mayAudit: !isDone && may('调入单审核'),
            disabled: !items.length,
          })}
        />
      }
    />
  );
}

const styles = StyleSheet.create({ left: { alignItems: 'flex-start', gap: whitespace_xs } });

export const StackScreen = defineScreen({
  name: 'vio/transfer-confirm/order',
  component: ReceiptOrder,
  options: { title: $t({ defaultMessage: '调拨明细' }), headerRight: () => <TransferReceiptActions /> },
});
