import { useEffect, useEffectEvent } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { VirtualList } from '#/components/list/VirtualList';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { LineCount } from '#/documents/LineCount';
import { SavedDocument } from '#/documents/SavedDocument';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { datetimeutc } from '#/trade/report/serverTime';
import { TagRow } from '#/trade/till/priceTag/PriceTagRow';
import { nameOfTag } from '#/trade/till/priceTag/priceTagGoods';
import { requestBranches, requestStates } from '#/trade/till/priceTag/priceTagRequest';
import { requestSteps, type SavedRequest, savedRequestOpening } from '#/trade/till/priceTag/savedRequest';

export interface Params {
  /** The number of the request. */
  id: string;
  /** Prints the tags at once, after a question. */
  prints?: boolean;
}

interface BodyProps extends Pick<Params, 'prints'> {
  navigation: ScreenNavigation;
  saved: DocumentStore<SavedRequest>;
}

function Body({ navigation, saved, prints }: BodyProps) {
  const held = useDocumentState(saved, (state) => state);
  const { request, tags } = held;
  const entryOf = useMenuSteps(saved);
  const button = (name: keyof typeof requestSteps, type: string) => {
    const entry = entryOf(requestSteps[name], held);
    return entry && { text: requestSteps[name].text, type, onPress: entry.onPress };
  };
  const cancel = entryOf(requestSteps.cancel, held);
  const print = useEffectEvent(() => {
    const entry = entryOf(requestSteps.print, held);
    if (entry) entry.onPress?.();
  });
  useEffect(() => {
    if (prints) print();
  }, [prints]);
  useHeaderActions(navigation, [cancel || { title: requestSteps.cancel.text, disabled: true }]);

  return (
    <Page>
      <VirtualList
        data={tags}
        keyExtractor={(_, index) => String(index)}
        ListHeaderComponent={
          <InfoCard
            facts={[
              [$t({ defaultMessage: '单据号' }), request.price_tag_request_fid],
              [$t({ defaultMessage: '单据状态' }), requestStates()[request.state]?.text],
              [$t({ defaultMessage: '应用门店' }), requestBranches(request)],
              [$t({ defaultMessage: '申请时间' }), datetimeutc(request.price_tag_request_create_time ?? '')],
              !!request.price_tag_request_audit_time && [
                $t({ defaultMessage: '审核时间' }),
                datetimeutc(request.price_tag_request_audit_time),
              ],
            ]}
          />
        }
        renderItem={({ item: tag }) => (
          <TagRow name={nameOfTag(tag)} images={tag.item?.posImageDTOS} extra={`x${tag.copies}`} />
        )}
      />
      <ActionFooter
        left={
          <>
            <LineCount count={tags.length} />
            <Text size="h3" color="dark">
              {$t({ defaultMessage: '数量：' })}
              <Text size="h3" color="primary">
                {sum(tags.map(({ copies }) => copies))}
              </Text>
            </Text>
          </>
        }
        actions={[button('audit', 'warning'), button('print', 'primary')]}
      />
    </Page>
  );
}

/** Shows the tags of one request, which are printed together. */
const PriceTagRequestDetail = ({ navigation, route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => savedRequestOpening(route.params.id)}>
    {(saved) => <Body navigation={navigation} saved={saved} prints={route.params.prints} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-tag/orders-detail',
  component: PriceTagRequestDetail,
  options: { title: $t({ defaultMessage: '申请单明细' }) },
});
