import { type ReactNode, useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { ImagesCards } from '#/components/media/ImagesCards';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import { CardFlowTable } from '#/screens/fund/contact/CardFlow';
import { DocumentFreeze } from '#/screens/fund/contact/DocumentFreeze';
import { DocumentGoods, DocumentSettlement } from '#/screens/fund/contact/DocumentGoods';
import { DocumentSources } from '#/screens/fund/contact/DocumentSources';
import { twoDecimals } from '#/services/fund/money';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type CardFlowInfo, type FundDocument, fetchOssList } from '#/trade/fund/contact/contactService';
import { type DocumentPart, isAboutCards, partsOf, readCardFlows } from '#/trade/fund/contact/documentParts';
import { documentTitle, isSettling, signedAmount } from '#/trade/fund/contact/fundDocument';
import { sideOf } from '#/trade/fund/contact/sides';
import { useBusinessTypes } from '#/trade/payment/useBusinessTypes';

export interface Params {
  /** The document from the account's list. */
  contact: FundDocument;
}

const partNames = (): Record<DocumentPart, string> => ({
  sources: $t({ defaultMessage: '单据明细' }),
  goods: $t({ defaultMessage: '商品明细' }),
  settlement: $t({ defaultMessage: '结算明细' }),
  freeze: $t({ defaultMessage: '冻结信息' }),
  cards: $t({ defaultMessage: '卡存消记录' }),
});

const draw: Record<DocumentPart, (document: FundDocument, flows: readonly CardFlowInfo[]) => ReactNode> = {
  sources: (document, flows) => <DocumentSources document={document} flows={flows} />,
  goods: (document, flows) => <DocumentGoods document={document} flows={flows} />,
  settlement: (document) => <DocumentSettlement document={document} />,
  freeze: (document) => <DocumentFreeze document={document} />,
  cards: (document, flows) => <CardFlowTable document={document} flows={flows} />,
};

/** Shows the amount of a document, and its pictures. */
function Head({ document }: { document: FundDocument }) {
  const { id, order_type, audit_at, collected_amount, amount } = document;
  const businessTypes = useBusinessTypes();
  // If the pictures can't be read, the document is shown without them.
  const { data: images = [] } = useLoad(
    () => fetchOssList({ ref_id: id, ref_type: sideOf(order_type)?.there ?? '' }),
    [id, order_type],
  );
  const moved = signedAmount(document);
  return (
    <InfoCard
      title={documentTitle(document, businessTypes)}
      facts={[
        [$t({ defaultMessage: '单据编号' }), id],
        [$t({ defaultMessage: '审核时间' }), audit_at],
        [
          $t({ defaultMessage: '单据金额' }),
          <Text key="" size="h3" color={moved.color} fontWeight="bold">
            {moved.text}
          </Text>,
        ],
        [
          $t({ defaultMessage: '已核销' }),
          collected_amount && !isSettling(document) ? (
            <Text key="" role="button" size="h3" color="info" onPress={() => navigate('fund/contact/record', { id })}>
              {twoDecimals(collected_amount)}
            </Text>
          ) : (
            twoDecimals(collected_amount)
          ),
        ],
        [$t({ defaultMessage: '未核销' }), twoDecimals(amount)],
        images.length > 0 && [$t({ defaultMessage: '图片附件' }), <ImagesCards key="" images={images} />],
      ]}
    />
  );
}

/** Shows one document of the current account with its sources. */
function FundDocumentDetail({ route }: ScreenProps<Params>) {
  const { contact } = route.params;
  const parts = partsOf(contact);
  const [tab, setTab] = useState(0);
  const flows = useLoad(async () => (isAboutCards(contact) ? readCardFlows(contact) : []), [contact]);
  // Head office may have no flows of a receipt or a payment, which has settled other documents.
  const shown = isSettling(contact) ? { ...flows, data: flows.data ?? [] } : flows;
  return (
    <Page>
      <Head document={contact} />
      {parts.length > 1 && (
        <TabBar
          tabs={parts.map((part) => ({ title: partNames()[part] }))}
          activeTab={tab}
          onChange={(_, index) => setTab(index)}
        />
      )}
      <Loaded from={shown}>{(read) => draw[parts[tab]!](contact, read)}</Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/detail',
  component: FundDocumentDetail,
  options: { title: $t({ defaultMessage: '单据详情' }) },
});
