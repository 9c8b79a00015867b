import { ActionFooter } from '#/components/button/ActionFooter';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { markStored, useDocumentIfOpen } from '#/documents/openDocument';
import { showResult } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { answerName, centreKind, prepareAnswer, sendAnswer } from '#/screens/vio/center-internal-apply/answers';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationActions, applicationList } from '#/trade/transfer/application/ApplicationActions';
import { ApplicationLineCard } from '#/trade/transfer/application/ApplicationLineCard';
import {
  changeApplication,
  isAwaitingAudit,
  isAwaitingReply,
  isReplied,
  typesOfUser,
  useApplicationOrder,
  useTransferApplication,
} from '#/trade/transfer/application/applicationDocument';
import { applicationFacts, applicationTotals, findApplied } from '#/trade/transfer/application/applicationFacts';
import { goodsOfApplicationLine } from '#/trade/transfer/application/applicationLines';
import { backOrder, rejectTransferApplication } from '#/trade/transfer/application/innerOrderService';
import { internalApplySlice } from '#/trade/transfer/application/internalApply';

/** The centre's answer to an application, line by line and as a whole. */
function Approval() {
  const application = useTransferApplication();
  const order = useApplicationOrder(application);
  const isWaiting = isAwaitingReply(order);
  const showDone = () => {
    markStored(application);
    showResult({ title: $t({ defaultMessage: '操作成功' }), again: applicationList(true), replaces: true });
  };
  const { run: send } = useRequest(sendAnswer, { onSuccess: showDone });
  const { run: reject } = useRequest(rejectTransferApplication, { onSuccess: showDone });
  const { run: sendBack } = useRequest(backOrder, { onSuccess: showDone });
  const submit = useDocumentSubmit(centreKind, application, showDone);
  const { run: openLine } = useRequest(
    async (line: (typeof order.innerOrderDetails)[number]) => ({
      orderItem: line,
      item: await goodsOfApplicationLine(line, order, 'queryCenterInventory'),
    }),
    {
      onSuccess: ({ item, orderItem }) =>
        item && navigate('vio/center-internal-apply/detail', { item, orderItem, doc: application.key }),
    },
  );

  const answer = async () => {
    if (order.innerOrderDetails.every(({ innerOrderDetailAuditQty }) => !innerOrderDetailAuditQty))
      return Modal.error($t({ defaultMessage: '商品数量不可全为0' }));
    const prepared = await prepareAnswer(order);
    if (prepared) void send(prepared);
  };
  const askToReject = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否拒绝申请单?' }))) void reject(order);
  };
  const askToSendBack = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否退回申请单?' })))
      void sendBack({ orderFid: order.innerOrderFid, approveMemo: order.innerOrderApproveMemo });
  };

  const mayAnswer = typesOfUser().some((type) => type === order.innerOrderType);
  const steps: (FooterAction | false)[] = [
    isAwaitingAudit(order) && {
      text: $t({ defaultMessage: '保存' }),
      type: 'warning',
      onPress: () => void submit({ audit: false }),
    },
    isAwaitingAudit(order) && {
      text: $t({ defaultMessage: '审核' }),
      type: 'primary',
      onPress: () => void submit({ audit: true }),
    },
    isWaiting && { text: $t({ defaultMessage: '退回' }), type: 'gray', onPress: () => void askToSendBack() },
    isWaiting && { text: $t({ defaultMessage: '拒绝' }), type: 'error', onPress: () => void askToReject() },
    (isWaiting || isReplied(order)) && { text: answerName(order), type: 'primary', onPress: () => void answer() },
  ];
  return (
    <KeepChanges document={application}>
      <DocumentScreen
        lines={order.innerOrderDetails}
        extraData={order.innerOrderStateCode}
        find={findApplied}
        keyExtractor={({ innerOrderDetailNum }) => String(innerOrderDetailNum)}
        renderLine={(line) => (
          <ApplicationLineCard
            application={application}
            line={line}
            showsApproved
            onPress={(pressed) => void openLine(pressed)}
          />
        )}
        head={
          <>
            <InfoCard facts={applicationFacts(order)} />
            <List style={{ marginBottom: whitespace }}>
              <InputItem
                title={$t({ defaultMessage: '批复备注' })}
                placeholder={$t({ defaultMessage: '填写备注' })}
                editable={isWaiting}
                maxLength={100}
                value={order.innerOrderApproveMemo ?? ''}
                onChangeText={(innerOrderApproveMemo) => changeApplication(application, { innerOrderApproveMemo })}
              />
            </List>
          </>
        }
        footer={<ActionFooter {...applicationTotals(order)} actions={mayAnswer ? steps : []} />}
      />
    </KeepChanges>
  );
}

function Actions() {
  const application = useDocumentIfOpen(internalApplySlice);
  return application && <ApplicationActions application={application} />;
}

export const StackScreen = defineScreen({
  name: 'vio/center-internal-apply/order',
  component: Approval,
  options: { title: $t({ defaultMessage: '内部申请单' }), headerRight: () => <Actions /> },
});
