import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { useSteady } from '#/components/hooks/useSteady';
import { tellFailure } from '#/components/overlay/tellFailure';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import type { Option } from '#/services/text/sharedEnums';
import { getSettlementGroup, queryContactBalance, type UnitBalance } from '#/trade/fund/contact/contactService';
import type { Holder } from '#/trade/fund/contact/holder';

async function readOwnGroup() {
  const { group } = getSession().unionUser;
  return group ? getSettlementGroup(group.group_id) : undefined;
}

/**
 * Reads the user's settlement group and the balances of its units by business type, or those of a single unit. Without
 * a group at head office there is no account.
 */
export function useUnitBalances(
  navigation: ScreenNavigation,
  { group, unit }: Partial<Holder>,
  businessTypes: readonly Option[],
) {
  const known = useLoad(readOwnGroup, [], { onError: tellFailure });
  const ownGroup = known.data;
  const types = useSteady(businessTypes.map(({ value }) => value));
  const { data, reload } = useLoad(
    async () => {
      const units = unit?.id ? [unit.id] : (ownGroup?.settlement_units ?? []).map(({ id }) => id);
      if (!group || !units.length) return undefined;
      return queryContactBalance({ business_types: types, dst_unit_ids: units, src_group_id: group.id });
    },
    [types, ownGroup, unit?.id, group],
    { onError: tellFailure },
  );
  const lookAgain = () => void (known.error !== undefined && known.reload());
  useReturn(navigation, () => {
    lookAgain();
    void reload();
  });
  return {
    ownGroup,
    /** Reads the group again if that has failed. The balances of its units follow. */
    lookAgain,
    /** Returns undefined until the balances are known. The answers are in the order of the business types. */
    unitsOf: (index: number): UnitBalance[] | undefined => data?.[index]?.responses ?? undefined,
  };
}
