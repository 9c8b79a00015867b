import { ActionFooter } from '#/components/button/ActionFooter';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { markStored, renewOpened } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useSteps } from '#/documents/steps';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { answerSteps, centreKind, prepareAnswer } from '#/screens/vio/center-internal-apply/answers';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ApplicationActions } from '#/trade/transfer/application/ApplicationActions';
import { ApplicationLineCard } from '#/trade/transfer/application/ApplicationLineCard';
import {
  approveRest,
  changeApplication,
  isAwaitingAudit,
  isAwaitingReply,
  typesOfUser,
  undecidedLines,
  useApplicationOrder,
  useTransferApplication,
} from '#/trade/transfer/application/applicationDocument';
import { applicationFacts, applicationTotals, findApplied } from '#/trade/transfer/application/applicationFacts';
import { useOpenLine } from '#/trade/transfer/application/useOpenLine';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Edits the centre's answer to an application. */
function Approval() {
  const application = useTransferApplication();
  const order = useApplicationOrder(application);
  const isWaiting = isAwaitingReply(order);
  const leave = () => {
    markStored(application);
    showDone('vio/center-internal-apply/orders');
  };
  const take = useSteps(() => void renewOpened(application));
  const submit = useDocumentSubmit(centreKind, application, leave);
  const openLine = useOpenLine(application, 'vio/center-internal-apply/detail');

  const { length: undecided } = undecidedLines(order);
  const mayAnswer = typesOfUser().some((type) => type === order.innerOrderType);
  const { sendBack, reject, answer } = answerSteps(order, leave);
  const takeAnswer = async () => {
    const prepared = await prepareAnswer(order).catch(tellFailure);
    if (prepared) await take(answer, prepared);
  };
  const button = (step: typeof answer, type: FooterAction['type'], onPress = () => take(step, { order })) =>
    step.isOffered({ order }) && { text: step.text, type, onPress: () => void onPress() };
  const buttons: (FooterAction | false)[] = [
    ...(isAwaitingAudit(order) ? saveAndAudit(submit) : []),
    button(sendBack, 'gray'),
    button(reject, 'error'),
    button(answer, 'primary', takeAnswer),
  ];
  return (
    <KeepChanges document={application}>
      <DocumentScreen
        lines={order.innerOrderDetails}
        extraData={order.innerOrderStateCode}
        find={findApplied}
        keyExtractor={({ innerOrderDetailNum }) => String(innerOrderDetailNum)}
        renderLine={(line) => (
          <ApplicationLineCard application={application} line={line} showsApproved onPress={openLine} />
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
              {isWaiting && mayAnswer && undecided > 0 && (
                <ListItem
                  title={
                    undecided < order.innerOrderDetails.length
                      ? $t({ defaultMessage: '其余商品按申请数量批复' })
                      : $t({ defaultMessage: '全部商品按申请数量批复' })
                  }
                  extra={$t({ defaultMessage: '{count}种待批复' }, { count: undecided })}
                  arrow
                  onPress={() => changeApplication(application, approveRest(order))}
                />
              )}
            </List>
          </>
        }
        footer={<ActionFooter {...applicationTotals(order)} actions={mayAnswer ? buttons : []} />}
      />
    </KeepChanges>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/center-internal-apply/order',
  component: Approval,
  options: { title: $t({ defaultMessage: '内部申请单' }), headerRight: () => <ApplicationActions /> },
});
