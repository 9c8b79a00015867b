import type { Duration } from '#/components/filter/getDuration';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { PRESET } from '#/services/dates/presets';
import { yuanOrZero } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { type FreezeScope, type FreezeState, freezeConditions, freezeTag } from '#/trade/fund/contact/freeze';
import { type FrozenReceipt, queryFrozenReceiptList } from '#/trade/fund/contact/freezeService';
import { businessTypeNames } from '#/trade/payment/businessType';

export type Params = FreezeScope;

interface Filter {
  date: Duration;
}

const PAGE = 50;
const ENDED: FreezeState = 'CANCELED';

function FreezeRow({ freeze, onPress }: { freeze: FrozenReceipt; onPress: () => void }) {
  const { quick_order_type, ref_bill_no, release_at } = freeze;
  const hasEnded = freeze.state === ENDED;
  return (
    <DocumentRow
      number={freeze.id}
      state={freezeTag(freeze)}
      onPress={onPress}
      facts={[
        [$t({ defaultMessage: '单据类型：' }), businessTypeNames(freeze)],
        [$t({ defaultMessage: '冻结金额：' }), yuanOrZero(freeze.amount)],
        [$t({ defaultMessage: '往来单位：' }), freeze.dst_unit?.name],
        [$t({ defaultMessage: '有效日期：' }), freeze.deadline],
        !hasEnded && [$t({ defaultMessage: '关联单据类型：' }), inWords(quick_order_type)],
        !hasEnded && [$t({ defaultMessage: '关联单据编号：' }), ref_bill_no],
        hasEnded && [$t({ defaultMessage: '实际解冻时间：' }), release_at],
      ]}
    />
  );
}

/** Shows present and past freezes of the current account. */
function FreezeList({ navigation, route }: ScreenProps<Params>) {
  return (
    <DocumentList<FrozenReceipt, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单据编号查询' }), delay: 800 }}
      tabs={[
        { key: 'CONFIRMED', title: $t({ defaultMessage: '冻结中' }) },
        { key: ENDED, title: $t({ defaultMessage: '已解冻' }) },
      ]}
      filter={{
        defaultValue: { date: PRESET.today },
        data: [
          {
            key: 'date',
            type: 'duration-picker',
            label: $t({ defaultMessage: '日期' }),
            // The period may cover a whole month.
            extraProps: { timeSpan: 31, exceptFuture: true },
          },
        ],
      }}
      filterTab={ENDED}
      limit={PAGE}
      fetch={({ page, limit: size, keywords: id, filter: { date }, tab }) =>
        queryFrozenReceiptList({
          page,
          size,
          query_dtos: freezeConditions(route.params, { state: tab as FreezeState, id, date }),
        })
      }
      keyExtractor={({ id }) => id}
      renderItem={(freeze) => (
        <FreezeRow
          freeze={freeze}
          onPress={() => navigation.navigate('fund/contact/freeze-details', { order: freeze })}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/freeze-list',
  component: FreezeList,
  options: { title: $t({ defaultMessage: '冻结单' }) },
});
