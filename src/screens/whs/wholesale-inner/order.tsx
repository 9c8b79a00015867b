import { ActionFooter } from '#/components/button/ActionFooter';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { changeOrder } from '#/documents/documentHandle';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { quantityIn } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { mentions } from '#/services/text/mentions';
import { type AnsweredClaim, answerOpening, approval, keeping, rejection } from '#/trade/wholesale/claim/answer';
import { CLAIM_AUDIT, CLAIM_EDIT, CLAIM_PRICE, claimType, isWaiting } from '#/trade/wholesale/claim/claim';
import { decisionOn } from '#/trade/wholesale/claim/lineDecision';
import type { AnsweredLine, AnsweredOrder } from '#/trade/wholesale/claim/whsInnerOrderService';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';

export interface Params {
  /** The application's number. */
  id: string;
}

const MEMO = 125;

const leave = (title: string) => () => showDone('whs/wholesale-inner/orders', { title });

/** Shows the answers that the user may give. */
function AnswerFooter({ answer }: { answer: AnsweredClaim }) {
  const approve = useDocumentSubmit(approval, answer, leave($t({ defaultMessage: '提交成功' })));
  const reject = useDocumentSubmit(rejection, answer, leave($t({ defaultMessage: '提交成功' })));
  const keep = useDocumentSubmit(keeping, answer, leave($t({ defaultMessage: '保存成功' })));
  return (
    <ActionFooter
      left={null}
      actions={[
        may(CLAIM_AUDIT) && {
          text: $t({ defaultMessage: '拒绝' }),
          type: 'warning',
          onPress: () => void reject({ audit: true }),
        },
        may(CLAIM_EDIT) && {
          text: $t({ defaultMessage: '保存' }),
          type: 'warning',
          onPress: () => void keep({ audit: false }),
        },
        may(CLAIM_AUDIT) && {
          text: $t({ defaultMessage: '同意' }),
          type: 'primary',
          onPress: () => void approve({ audit: true }),
        },
      ]}
    />
  );
}

function AnswerHead({ answer, order }: { answer: AnsweredClaim; order: AnsweredOrder }) {
  const { images = [], innerOrderApproveMemo: memo = '' } = order;
  const editable = isWaiting(order);
  return (
    <>
      <InfoCard
        title={order.innerOrderFid}
        facts={[
          [$t({ defaultMessage: '申请客户：' }), joined(' · ', order.clientName, order.innerOrderCreateTime)],
          [$t({ defaultMessage: '申请类型：' }), claimType(order)],
          [$t({ defaultMessage: '申请原因：' }), order.innerOrderReason],
          !!order.innerOrderMemo && [$t({ defaultMessage: '申请备注：' }), order.innerOrderMemo],
          !editable && !!memo && [$t({ defaultMessage: '单据备注：' }), memo],
        ]}
      />
      <List style={{ marginBottom: whitespace }}>
        <ListItem
          arrow
          title={$t({ defaultMessage: '附件' })}
          extra={String(images.length)}
          onPress={() => navigate('common/upload-images', { images, editable: false })}
        />
        {editable && (
          <InputItem
            title={$t({ defaultMessage: '批复备注' })}
            placeholder={$t({ defaultMessage: '填写批复备注' })}
            maxLength={MEMO}
            value={memo}
            onChangeText={(innerOrderApproveMemo) => changeOrder(answer, { innerOrderApproveMemo })}
          />
        )}
      </List>
    </>
  );
}

const AnsweredLineCard = ({ line, onPress }: { line: AnsweredLine; onPress: () => void }) => (
  <WholesaleLineCard
    line={decisionOn(line)}
    editable={false}
    disabled
    priceAuthority={CLAIM_PRICE}
    attached={!!line.images?.length}
    extra={[
      $t(
        { defaultMessage: '申请数量：{quantity}' },
        { quantity: quantityIn(line.innerOrderDetailUseQty, line.innerOrderDetailUseUnit) },
      ),
    ]}
    footer={[
      { title: $t({ defaultMessage: '申请备注' }), content: line.innerOrderDetailMemo },
      { title: $t({ defaultMessage: '批复备注' }), content: line.innerOrderDetailApproveMemo },
    ]}
    onPress={onPress}
  />
);

const findLines = (lines: AnsweredLine[], keywords: string) =>
  filterItemsByKeywords(
    lines,
    keywords,
    ({ innerOrderDetailName: name, innerOrderDetailCode: code }, isFound) => isFound || mentions(keywords, name, code),
  );

/** Shows an application with its answer. */
function ClaimAnswer({ answer }: { answer: AnsweredClaim }) {
  const order = useDocumentState(answer, (state) => state.order);
  return (
    <DocumentScreen
      lines={order.whsInnerOrderDetails}
      find={findLines}
      keyExtractor={({ innerOrderDetailNum }) => String(innerOrderDetailNum)}
      renderLine={(goods) => (
        <AnsweredLineCard
          line={goods}
          onPress={() => navigate('whs/wholesale-inner/goods-detail', { goods, doc: answer.key })}
        />
      )}
      head={<AnswerHead answer={answer} order={order} />}
      footer={isWaiting(order) && may('售后申请-批复') && <AnswerFooter answer={answer} />}
    />
  );
}

const AnswerScreen = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => answerOpening(route.params.id)}>
    {(answer) => <ClaimAnswer answer={answer} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-inner/order',
  component: AnswerScreen,
  options: { title: $t({ defaultMessage: '售后明细' }) },
});
