import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { auditTag } from '#/documents/auditTag';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { checkPayer, openNewPayment } from '#/trade/payment/openPayment';

export interface RequisitionOutcome {
  type: 'success' | 'fail';
  title: string;
  message?: string;
  /** The payment order of the requisition. */
  fundPaymentId?: string;
  requestOrderFid?: string;
  /** True after an audit, false after a save. Undefined when the reply came too late to tell. */
  isAudited?: boolean;
}

interface Props {
  outcome: RequisitionOutcome;
  navigation: ScreenNavigation;
  /** Opens the next task. */
  onGoOn: () => void;
  /** Opens the payment order, for users who may pay. */
  pay?: (fundPaymentId: string) => void;
}

const openPayment = (id: string) => void openNewPayment(id, { overList: true });

/** The result of a requisition, with buttons for the next steps. */
export function RequisitionResult({ outcome, navigation, onGoOn, pay = openPayment }: Props) {
  const { type, title, message, fundPaymentId, requestOrderFid: id, isAudited } = outcome;
  return (
    <Page>
      <Result
        type={type}
        title={title}
        document={
          id
            ? {
                text: $t({ defaultMessage: '要货单{number}' }, { number: id }),
                state: isAudited === undefined ? undefined : auditTag(!isAudited).text,
                onPress: () => navigate('vio/request-orders/order', { id }),
              }
            : undefined
        }
        message={message}
        actions={[
          { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
          fundPaymentId
            ? {
                text: $t({ defaultMessage: '前往付款' }),
                onPress: () => checkPayer('newRequisition') && pay(fundPaymentId),
              }
            : { text: $t({ defaultMessage: '继续操作' }), onPress: onGoOn },
        ]}
      />
    </Page>
  );
}
