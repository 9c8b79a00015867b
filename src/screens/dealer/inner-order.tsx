import { StyleSheet, View } from 'react-native';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { Check } from '#/components/input/Check';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { orderStatistic } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { ClaimReason } from '#/trade/wholesale/claim/ClaimReason';
import {
  CLAIM_AUDIT,
  CLAIM_PRICE,
  type Claim,
  changeClaim,
  noteOnLine,
  useClaimOrder,
} from '#/trade/wholesale/claim/claim';
import type { ClaimLine } from '#/trade/wholesale/claim/claimDraft';
import { offerKind, offerOpening } from '#/trade/wholesale/claim/claimKind';
import { changeClaimed, claimBounds, overSold } from '#/trade/wholesale/claim/claimRules';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import { wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  /** The number of the sale whose goods are returned. */
  id: string;
}

/** The reason of a return and the pictures of the goods. */
function OfferHead({ claim }: { claim: Claim }) {
  const order = useClaimOrder(claim);
  const { images = [] } = order;
  return (
    <List style={{ marginBottom: whitespace }}>
      <ClaimReason
        order={order}
        onChange={(innerOrderReason, innerOrderReasonCode) =>
          changeClaim(claim, { innerOrderReason, innerOrderReasonCode })
        }
      />
      <ListItem
        arrow
        title={$t({ defaultMessage: '上传照片' })}
        extra={String(images.filter(({ deleted }) => !deleted).length)}
        onPress={() =>
          navigate('common/upload-images', {
            images,
            onChange: (changed) => changeClaim(claim, { images: changed }),
          })
        }
      />
    </List>
  );
}

/** A line of the sale. A change also ticks it for the return. */
function OfferedLine({ claim, line }: { claim: Claim; line: ClaimLine }) {
  const { isTicked, noAllowReturn } = line;
  const note = (changes: Partial<ClaimLine>) => noteOnLine(claim, line, changes);
  const changeQty = (useQty: number) => {
    const { line: changed, problem } = changeClaimed(line, { useQty });
    const refused = problem ?? overSold(changed);
    if (refused) return Modal.error(refused);
    // Without the goods their gift isn't returned either.
    const returned = useQty > 0 ? changed : { ...changed, itemPresentUseQty: 0, itemPresentQty: 0 };
    note({ ...returned, isTicked: true });
  };
  return (
    <View style={styles.line}>
      <Check
        checked={isTicked}
        aria-label={$t({ defaultMessage: '选择{name}' }, { name: line.itemName })}
        onChange={noAllowReturn ? undefined : (ticked) => note({ isTicked: ticked })}
      />
      <WholesaleLineCard
        {...claimBounds(line)}
        line={line}
        disabled
        style={styles.goods}
        priceAuthority={CLAIM_PRICE}
        editable={!noAllowReturn}
        extra={[noAllowReturn && $t({ defaultMessage: '该商品不可退货' })]}
        onChangeUseQty={changeQty}
        onChangeMemo={(itemMemo) => note({ itemMemo, isTicked: true })}
        onPress={noAllowReturn ? undefined : () => navigate('dealer/inner-order-edit', { item: line, doc: claim.key })}
      />
    </View>
  );
}

/** Lets a client choose the goods of a sale to return. */
function Offer({ navigation, claim }: { navigation: ScreenNavigation; claim: Claim }) {
  const { whsInnerOrderDetails: lines } = useClaimOrder(claim);
  const { count, amount, money } = orderStatistic(lines.filter(({ isTicked }) => isTicked));
  const submit = useDocumentSubmit(offerKind, claim, () => {
    Toast.success($t({ defaultMessage: '提交成功' }), 1);
    navigation.goBack();
  });
  return (
    <DocumentScreen
      lines={lines}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => <OfferedLine claim={claim} line={line} />}
      head={<OfferHead claim={claim} />}
      footer={
        <SubmitFooter
          itemCount={count}
          totalCount={amount}
          totalPrice={may(CLAIM_PRICE) ? money : '***'}
          disabled={!count}
          onSubmit={() => void submit({ audit: may(CLAIM_AUDIT) })}
        />
      }
    />
  );
}

const OfferScreen = ({ navigation, route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => offerOpening(route.params.id)}>
    {(claim) => <Offer navigation={navigation} claim={claim} />}
  </SavedDocument>
);

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    marginBottom: whitespace,
    paddingLeft: whitespace,
    backgroundColor: '#fff',
  },
  goods: { flex: 1, marginBottom: 0 },
});

export const StackScreen = defineScreen<Params>({
  name: 'dealer/inner-order',
  component: OfferScreen,
  options: { title: $t({ defaultMessage: '售后申请' }) },
});
