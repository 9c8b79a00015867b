import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderClear } from '#/components/header/HeaderClear';
import { confirmGoods } from '#/documents/askAboutGoods';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { showResult } from '#/documents/resultPage';
import { useTransferSubmit } from '#/screens/vio/transfer-out/submitTransfer';
import { TransferLineCard } from '#/screens/vio/transfer-out/TransferLineCard';
import { TransferNotes } from '#/screens/vio/transfer-out/TransferNotes';
import { useOrderStatistic } from '#/services/goods/statistics';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { clearTransfer, clearTransferLines, priceAuthority, useTransferDraft } from '#/trade/transferOut/transferDraft';

function TransferOutOrderScreen() {
  const order = useTransferDraft();
  const privileges = useSession(({ user }) => user.privileges);
  const { count, money, amount } = useOrderStatistic(order.details);
  const isEmpty = count === 0;
  const authority = priceAuthority(order);

  const submit = useTransferSubmit({
    onSaved: () =>
      showResult({
        title: $t({ defaultMessage: '操作成功' }),
        again: { text: $t({ defaultMessage: '继续调出' }), route: 'vio/transfer-out/preselect' },
        clear: clearTransfer,
      }),
  });
  const audit = async () => {
    const free = order.details.filter(({ itemUsePrice }) => itemUsePrice === 0);
    if (!free.length) return submit(order, { audit: true });
    const names = free.map(({ itemCode, itemName }) => `${itemCode}|${itemName}`);
    const goesOn = await confirmGoods($t({ defaultMessage: '下列商品配送单价=0，是否继续审核' }), names);
    if (goesOn) await submit(order, { audit: true, isAsked: true });
  };

  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
      renderLine={(line) => <TransferLineCard line={line} authority={authority} />}
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '调出门店' }), order.outBranchName],
              [$t({ defaultMessage: '调往门店' }), order.branchName],
              [$t({ defaultMessage: '调出仓库' }), order.storehouseName],
            ]}
          />
          <TransferNotes />
        </>
      }
      footer={
        <ActionFooter
          money={authUser(privileges, authority) ? round(money, 2) : '***'}
          count={count}
          amount={round(amount, 3)}
          actions={[
            {
              text: $t({ defaultMessage: '保存' }),
              type: 'warning',
              disabled: isEmpty,
              onPress: () => void submit(order, { audit: false }),
            },
            authUser(privileges, '调出单审核') && {
              text: $t({ defaultMessage: '审核' }),
              type: 'primary',
              disabled: isEmpty,
              onPress: () => void audit(),
            },
          ]}
        />
      }
    />
  );
}

function ClearLines() {
  const { details } = useTransferDraft();
  return <HeaderClear amount={details.length} clear={clearTransferLines} />;
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/order',
  component: TransferOutOrderScreen,
  options: { title: $t({ defaultMessage: '调出清单' }), headerRight: () => <ClearLines /> },
});
