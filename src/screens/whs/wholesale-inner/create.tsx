import { HeaderOperators } from '#/components/header/HeaderOperators';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { draftOf } from '#/documents/documentStore';
import { keepChange } from '#/documents/keepChange';
import { WhenOpen } from '#/documents/openDocument';
import { savedAs, showResult } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { ClaimHead } from '#/screens/whs/wholesale-inner/ClaimHead';
import { isWholesaleClient } from '#/services/http/byUser';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { quotient, round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  CLAIM_EDIT,
  CLAIM_PRICE,
  CLAIM_RIGHTS,
  type Claim,
  isMaking,
  noteOnLine,
  removeClaimLine,
  saveClaimLine,
  useClaimOrder,
} from '#/trade/wholesale/claim/claim';
import { type ClaimLine, claimSlice, returnsNothing, type WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import { claimKind, claimOpening, deleteClaim } from '#/trade/wholesale/claim/claimKind';
import { changeClaimed, claimBounds, soldPriceText } from '#/trade/wholesale/claim/claimRules';
import { showClaim } from '#/trade/wholesale/claim/openClaim';
import { saveActions } from '#/trade/wholesale/saveActions';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import { wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  /** The number of a saved application, unless it is the unfinished one. */
  id?: string;
}

const LIST = 'whs/wholesale-inner/orders';

const inUnits = (quantity: number, rate = 1): number => round(quotient(quantity, rate || 1), 2, 'halfUp');

/** Returns the known facts of the line's sale. */
const soldFacts = (line: ClaimLine): (string | false)[] => [
  !!line.itemOriginalQty &&
    $t(
      { defaultMessage: '销售数量：{quantity}{unit}' },
      { quantity: inUnits(line.itemOriginalQty, line.itemUseRate), unit: line.itemUseUnit },
    ),
  soldPriceText(line),
  !!line.itemOriginalPresentQty &&
    $t(
      { defaultMessage: '销售赠品数量：{quantity}/{unit}' },
      { quantity: inUnits(line.itemOriginalPresentQty, line.itemPresentUseRate), unit: line.itemPresentUnit ?? '' },
    ),
];

interface LineProps {
  claim: Claim;
  line: ClaimLine;
  editable: boolean;
}

const ClaimLineCard = ({ claim, line, editable }: LineProps) => (
  <WholesaleLineCard
    {...claimBounds(line)}
    line={line}
    priceAuthority={CLAIM_PRICE}
    editable={editable}
    disabled={!editable}
    extra={soldFacts(line)}
    onChangeUseQty={(useQty) => keepChange(changeClaimed(line, { useQty }), (changed) => saveClaimLine(claim, changed))}
    onChangeMemo={(itemMemo) => noteOnLine(claim, line, { itemMemo })}
    onPress={() => navigate('whs/wholesale-inner/edit', { item: line, doc: claim.key })}
    onRemove={() => removeClaimLine(claim, line)}
  />
);

/** Shows the unfinished application, or a saved one that isn't submitted yet. */
function ClaimList({ claim }: { claim: Claim }) {
  const order = useClaimOrder(claim);
  const editable = isMaking(order);
  const lines = order.whsInnerOrderDetails;
  const submit = useDocumentSubmit(claimKind, claim, (saved) =>
    showResult({
      document: savedAs(claim, saved, (id) => showClaim(id, saved.how.audit)),
      again: isWholesaleClient() ? [] : { route: LIST },
      replaces: !!claim.key,
      clear: saved.clear,
    }),
  );
  return (
    <DocumentScreen
      lines={lines}
      extraData={editable}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => <ClaimLineCard claim={claim} line={line} editable={editable} />}
      head={<ClaimHead claim={claim} />}
      footer={
        <WholesaleFooter
          lines={lines}
          priceRight={CLAIM_PRICE}
          actions={editable ? saveActions({ rights: CLAIM_RIGHTS, submit, isEmpty: lines.every(returnsNothing) }) : []}
        />
      }
    />
  );
}

const ClaimScreen = ({ route }: ScreenProps<Params>) => {
  const { id: innerOrderFid } = route.params ?? {};
  if (!innerOrderFid) return <ClaimList claim={draftOf(claimSlice)} />;
  return (
    <SavedDocument opening={() => claimOpening({ innerOrderFid })}>
      {(claim) => <ClaimList claim={claim} />}
    </SavedDocument>
  );
};

/** Deletes a saved application that isn't submitted yet. */
const DeleteClaim = () => <WhenOpen slice={claimSlice}>{(claim) => <DeleteAction claim={claim} />}</WhenOpen>;

function DeleteAction({ claim }: { claim: Claim }) {
  const order = useClaimOrder(claim);
  const entryOf = useMenuSteps(claim);
  const remove = removal($t({ defaultMessage: '请确认是否删除该售后申请单?' }), {
    isOffered: (now: WhsInnerOrder) => !!now.innerOrderFid && isMaking(now) && may(CLAIM_EDIT),
    act: ({ innerOrderFid }) => deleteClaim(innerOrderFid),
    after() {
      if (!claim.key) claim.set(claimSlice.initialState);
      if (isWholesaleClient()) navigationRef.goBack();
      else navigate(LIST);
    },
  });
  const action = entryOf(remove, order);
  return action && <HeaderOperators actions={[action]} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-inner/create',
  component: ClaimScreen,
  options: { title: $t({ defaultMessage: '售后申请' }), headerRight: () => <DeleteClaim /> },
});
