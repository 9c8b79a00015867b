import dayjs from 'dayjs';
import { getDuration } from '#/components/filter/getDuration';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { Authorized } from '#/components/session/Authorized';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { branchesField, stateField } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { showTransfer } from '#/screens/vio/transfer-money/showTransfer';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Option, recentDateTypes } from '#/services/text/sharedEnums';
import { type AccountMove, findCashTransfers, TRANSFER_EDIT } from '#/trade/fund/cashTransfer/accountMoveService';
import { beginCashTransfer, cashTransferOpening, isTransferPending } from '#/trade/fund/cashTransfer/cashTransfer';
import { cashTransferSlice, type TransferState } from '#/trade/fund/moneyDrafts';

interface Filter {
  /** 1 three days, 2 a week, 3 a month. */
  dateType: number;
  /** 0 all, 1 pending, 2 audited. */
  stateCode: number;
  branches?: Option<number>[];
}

function findTransfers({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<AccountMove[]> {
  const { dateType, stateCode, branches } = filter;
  return findCashTransfers({
    dateStart: getDuration(dateType, 'YYYY-MM-DD HH:mm:ss', true)[0],
    dateEnd: dayjs().endOf('day').format('YYYY-MM-DD HH:mm:ss'),
    ...paging(page, limit),
    branchNums: branches?.length
      ? branches.map(({ value }) => value)
      : getSession().user.branchs.map(({ branchNum }) => branchNum),
    queryField: keywords,
    stateCode: stateCode || undefined,
  });
}

const unfinished = { slice: cashTransferSlice, goOn: () => navigate('vio/transfer-money/edit', THE_DRAFT) };

/** Shows the cash transfers from branches to the head office. */
function CashTransfers({ navigation }: ScreenProps) {
  const open = useOpenDocument<AccountMove, TransferState>({
    opening: ({ accountMoveNum }) => cashTransferOpening(accountMoveNum!),
    show: ({ key }) => showTransfer(key!),
  });
  return (
    <DocumentList<AccountMove, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入转入银行、经办人查询' }) }}
      filter={{
        defaultValue: { dateType: PRESET.threeDays, stateCode: 0 },
        data: [
          { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '转账日期' }), group: recentDateTypes() },
          stateField('stateCode'),
          branchesField($t({ defaultMessage: '门店' }), { required: false }),
        ],
      }}
      fetch={findTransfers}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ accountMoveNum }) => String(accountMoveNum)}
      renderItem={(transfer) => (
        <DocumentRow
          number={String(transfer.accountMoveNum)}
          state={auditTag(isTransferPending(transfer))}
          facts={[
            [$t({ defaultMessage: '转入银行：' }), transfer.inAccountBankName],
            [$t({ defaultMessage: '转出时间：' }), transfer.accountMoveDate],
            [$t({ defaultMessage: '经办人：' }), transfer.accountMoveOperator],
          ]}
          onPress={() => open(transfer)}
        />
      )}
    />
  );
}

async function begin(): Promise<void> {
  if (!(await mayReplace(unfinished))) return;
  beginCashTransfer();
  unfinished.goOn();
}

const AddTransfer = () => (
  <Authorized authority={TRANSFER_EDIT}>
    <HeaderAdd onPress={begin} />
  </Authorized>
);

export const StackScreen = defineScreen({
  name: 'vio/transfer-money/list',
  component: CashTransfers,
  options: { title: $t({ defaultMessage: '现金转账' }), headerRight: () => <AddTransfer /> },
});
