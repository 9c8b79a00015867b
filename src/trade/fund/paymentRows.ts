import type { FormRow } from '#/components/form/formRows';
import { type Load, useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { type AccountBank, bankFind, paymentTypeFind } from '#/services/fund/accounts';
import { $t } from '#/services/text/intl';
import type { PreSettlement } from '#/trade/fund/preSettlement';

type Options<Edited> = Extract<FormRow<Edited>, { type: 'options' }>;

/** Returns the row. Where its options couldn't be read, a press reads them again. */
const offered = <Edited>(row: Options<Edited>, { error, reload }: Load<unknown>): FormRow<Edited> =>
  error === undefined
    ? row
    : {
        type: 'choice',
        title: row.title,
        required: row.required,
        text: row.placeholder,
        open: async () => {
          await reload();
          return undefined;
        },
      };

/** The row that chooses the company's account. Until the accounts have loaded, it shows the name in the record. */
export function useAccountRow<Edited extends PreSettlement>(
  follow: (account: AccountBank) => Partial<Edited>,
): (record: Edited, name?: string) => FormRow<Edited> {
  const found = useLoad(bankFind, [], { onError: tellFailure });
  const { data: accounts = [] } = found;
  return ({ accountBankNum }, name) =>
    offered(
      {
        type: 'options',
        title: $t({ defaultMessage: '现金银行' }),
        required: true,
        value: accountBankNum,
        options: accounts.map((account) => ({ value: account.accountBankNum, label: account.accountBankName })),
        placeholder: name || undefined,
        follow: (_, chosen) => {
          const account = accounts.find((each) => each.accountBankNum === chosen);
          return account ? follow(account) : {};
        },
      },
      found,
    );
}

/** The row that chooses the way of payment. */
export function usePaymentTypeRow<Edited extends { preSettlementPaymentType: string }>(): (
  record: Edited,
) => FormRow<Edited> {
  const found = useLoad(paymentTypeFind, [], { onError: tellFailure });
  const { data: types = [] } = found;
  return ({ preSettlementPaymentType }) =>
    offered(
      {
        type: 'options',
        title: $t({ defaultMessage: '付款方式' }),
        required: true,
        value: preSettlementPaymentType,
        options: types.map(({ paymentTypeName }) => ({ value: paymentTypeName, label: paymentTypeName })),
        placeholder: preSettlementPaymentType || undefined,
        follow: (_, chosen) => ({ preSettlementPaymentType: chosen }) as Partial<Edited>,
      },
      found,
    );
}

/** The rows for the date and the amount of a payment. */
export const amountRows = <Edited extends PreSettlement>(
  { preSettlementDate, preSettlementPaid }: Edited,
  titles: { date: string; amount: string },
): FormRow<Edited>[] => [
  {
    type: 'date',
    title: titles.date,
    format: 'YYYY-MM-DD HH:mm:ss',
    value: preSettlementDate,
    follow: (_, date) => ({ preSettlementDate: date }) as Partial<Edited>,
  },
  {
    type: 'number',
    title: titles.amount,
    required: true,
    precision: 2,
    value: preSettlementPaid,
    follow: (_, amount) => ({ preSettlementPaid: amount }) as Partial<Edited>,
  },
];
