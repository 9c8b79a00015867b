import { type FormGroup, picked } from '#/components/form/formRows';
import { pickFrom } from '#/components/picker/pickFrom';
import type { DocumentStore } from '#/documents/documentStore';
import type { AccountBank } from '#/services/fund/accounts';
import { $t } from '#/services/text/intl';
import type { AccountMove } from '#/trade/fund/cashTransfer/accountMoveService';
import type { TransferState } from '#/trade/fund/moneyDrafts';
import { picturesRow } from '#/trade/fund/moneyRecord';

interface Around {
  document: DocumentStore<TransferState>;
  /** The accounts that the money can come from. */
  accounts: readonly AccountBank[];
  /** The balance of the sending account, with the sign of money. */
  balance: string;
  isEditable: boolean;
}

const pickReceiver = () => pickFrom<[AccountBank]>('vio/transfer-money/select-account', {}, 'onSelect');

/** The rows of a cash transfer: both accounts and the amount. */
export const transferRows = (
  { record, images }: TransferState,
  { document, accounts, balance, isEditable }: Around,
): FormGroup<AccountMove>[] => [
  {
    rows: [
      {
        type: 'options',
        title: $t({ defaultMessage: '转出账户' }),
        required: true,
        field: 'outAccountBankNum',
        options: accounts.map((account) => ({ value: account.accountBankNum, label: account.accountBankName })),
        placeholder: record.outAccountBankName || undefined,
        follow(_, chosen) {
          const account = accounts.find(({ accountBankNum }) => accountBankNum === chosen);
          return account
            ? { outAccountBankNum: account.accountBankNum, outAccountBankName: account.accountBankName }
            : {};
        },
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '转入账户' }),
        required: true,
        text: record.inAccountBankName,
        open: () =>
          picked(pickReceiver(), (_, [{ accountBankNum, accountBankName, accountBankNo = '' }]) => ({
            inAccountBankNum: accountBankNum,
            inAccountBankName: accountBankName,
            inAccountBankNo: accountBankNo,
          })),
      },
      { type: 'text', title: $t({ defaultMessage: '银行账号' }), field: 'inAccountBankNo', locked: true },
    ],
  },
  {
    title: $t({ defaultMessage: '累计余额：{balance}' }, { balance }),
    name: 'money',
    rows: [
      isEditable
        ? {
            type: 'date',
            title: $t({ defaultMessage: '营业日' }),
            field: 'accountMoveBizday',
            format: 'YYYYMMDD',
          }
        : { type: 'text', title: $t({ defaultMessage: '营业日' }), field: 'accountMoveBizday' },
      {
        type: 'number',
        title: $t({ defaultMessage: '转账金额' }),
        required: true,
        field: 'accountMoveMoney',
        precision: 2,
      },
      {
        type: 'date',
        title: $t({ defaultMessage: '转账日期' }),
        required: true,
        field: 'accountMoveDate',
        maxDate: 'today',
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '经办人' }),
        required: true,
        field: 'accountMoveOperator',
        maxLength: 50,
        placeholder: $t({ defaultMessage: '输入转账经办人' }),
        selectsOnFocus: true,
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '参考单据号' }),
        required: true,
        field: 'accountMoveBillNo',
        maxLength: 20,
        placeholder: $t({ defaultMessage: '输入参考单据号' }),
        selectsOnFocus: true,
      },
    ],
  },
  {
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '备注' }),
        field: 'accountMoveMemo',
        maxLength: 120,
        placeholder: $t({ defaultMessage: '填写备注' }),
      },
      picturesRow($t({ defaultMessage: '上传图片' }), document, images),
    ],
  },
];
