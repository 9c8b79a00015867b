import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { Authorized } from '#/components/session/Authorized';
import { auditFacts } from '#/documents/auditFacts';
import { auditTag } from '#/documents/auditTag';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow, type Fact, type StateTag } from '#/documents/DocumentRow';
import { stateField } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { accountField } from '#/trade/fund/accountField';
import type { MoneyState } from '#/trade/fund/moneyRecord';
import {
  isPreSettlementPending,
  openingOf,
  type PreSettlement,
  type PreSettlementKind,
  type PreSettlementQuery,
} from '#/trade/fund/preSettlement';

interface UsualFilter {
  dateType: number;
  /** 0 all, 1 pending, 2 audited. */
  state: number;
  banks?: Option<number>[];
}

/** What differs between the lists of prepayments and advance receipts. */
export interface PreSettlementListing<State extends MoneyState<PreSettlement>, Partner extends object> {
  kind: PreSettlementKind<State>;
  /** Empties the unfinished record. */
  begin: () => void;
  placeholder: string;
  /** The filter by supplier, client or branch. */
  partner: FilterField<UsualFilter & Partner>;
  find: (asked: PreSettlementQuery, keywords: string, filter: Partner) => Promise<State['record'][]>;
  money: (record: State['record']) => readonly Fact[];
}

const unfinishedOf = <State extends MoneyState<PreSettlement>>({ slice, editor }: PreSettlementKind<State>) => ({
  slice,
  goOn: () => navigate(editor),
});

function stateOf(record: PreSettlement): StateTag {
  if (record.state.stateCode === 5) return { type: 'disabled', text: $t({ defaultMessage: '已作废' }) };
  return auditTag(isPreSettlementPending(record));
}

/** Prepayments or advance receipts of one kind. */
export function PreSettlementList<State extends MoneyState<PreSettlement>, Partner extends object>({
  navigation,
  listing,
}: {
  navigation: ScreenNavigation;
  listing: PreSettlementListing<State, Partner>;
}) {
  const { kind, placeholder, partner, find, money } = listing;
  type Filter = UsualFilter & Partner;
  const unfinished = unfinishedOf(kind);
  const open = useOpenDocument<PreSettlement, State>({
    opening: openingOf(kind),
    show: ({ key }) => navigate(kind.editor, { doc: key }),
  });
  return (
    <DocumentList<State['record'], Filter>
      navigation={navigation}
      search={{ placeholder }}
      filter={{
        defaultValue: { dateType: PRESET.threeDays, state: 0 } as Filter,
        data: [
          { key: 'dateType', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: dateTypes() },
          stateField('state'),
          partner,
          accountField(),
        ],
      }}
      fetch={({ page, limit, keywords, filter }) => {
        const asked: PreSettlementQuery = {
          ...timesOf(filter.dateType),
          dateType: '制单时间',
          ...paging(page, limit),
          stateCode: filter.state || undefined,
          accountBankNums: filter.banks?.length ? filter.banks.map(({ value }) => value) : undefined,
          sortType: 'desc',
        };
        return find(asked, keywords, filter);
      }}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ preSettlementNo }) => preSettlementNo}
      renderItem={(record) => (
        <DocumentRow
          number={record.preSettlementNo}
          state={stateOf(record)}
          facts={[
            kind.partnerOf(record),
            ...auditFacts(isPreSettlementPending(record), {
              maker: record.preSettlementCreator,
              madeAt: kind.madeAt(record),
              auditor: record.preSettlementAuditor,
              auditedAt: record.preSettlementAuditTime,
            }),
            ...money(record),
          ]}
          onPress={() => open(record)}
        />
      )}
    />
  );
}

/** The button that begins a new record. Hidden without the right to do so. */
export function AddPreSettlement<State extends MoneyState<PreSettlement>, Partner extends object>({
  listing,
}: {
  listing: PreSettlementListing<State, Partner>;
}) {
  const begin = async () => {
    const unfinished = unfinishedOf(listing.kind);
    if (!(await mayReplace(unfinished))) return;
    listing.begin();
    unfinished.goOn();
  };
  return (
    <Authorized authority={listing.kind.right}>
      <HeaderAdd onPress={begin} />
    </Authorized>
  );
}
