import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { Text } from '#/components/text/Text';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { getBranchesRange } from '#/services/branch/branchRange';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { removeEmoji } from '#/services/text/removeEmoji';
import { dateTypes } from '#/services/text/sharedEnums';
import { datetimeutc } from '#/trade/report/serverTime';
import { posPriceTagSlice } from '#/trade/till/priceTag/priceTagDraft';
import {
  mayUseTags,
  type PriceTagRequest,
  requestBranches,
  requestStates,
} from '#/trade/till/priceTag/priceTagRequest';
import { priceTagRequestPage } from '#/trade/till/priceTag/priceTagRequestService';
import { retailDays } from '#/trade/till/retailDays';

interface Filter {
  date: number;
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '申请日期' }), group: dateTypes() },
];

const findRequests = ({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<PriceTagRequest[]> =>
  priceTagRequestPage({
    ...retailDays(...getDuration(filter.date), 'date_time'),
    page_number: page,
    page_size: limit,
    orders: [{ direction: 'DESC', property: 'price_tag_request_create_time' }],
    applied_branch_nums: getBranchesRange(),
    price_tag_request_id: removeEmoji(keywords).trim(),
  });

function RequestRow({ request }: { request: PriceTagRequest }) {
  const { price_tag_request_fid: id, price_tag_request_audit_time: auditTime } = request;
  const state = requestStates()[request.state];
  return (
    <DocumentRow
      number={id}
      state={state?.print}
      facts={[
        [$t({ defaultMessage: '应用门店：' }), requestBranches(request)],
        !!state && [
          $t({ defaultMessage: '单据状态：' }),
          <Text key="state" size="h4" color={state.color}>
            {state.text}
          </Text>,
        ],
        [$t({ defaultMessage: '申请时间：' }), datetimeutc(request.price_tag_request_create_time ?? '')],
        !!auditTime && [$t({ defaultMessage: '审核时间：' }), datetimeutc(auditTime)],
      ]}
      onPress={() => navigate('retail/pos-price-tag/orders-detail', { id })}
    />
  );
}

/** Handhelds scan the products one by one. Other devices choose them by category. */
const begin = () =>
  navigate(getSession().preferences.enableScanMode ? 'retail/pos-price-tag/scan-result' : 'retail/pos-price-tag/goods');

/** Shows the price tags that the user's branches have requested. */
const PriceTagRequests = ({ navigation }: ScreenProps) => (
  <DocumentList<PriceTagRequest, Filter>
    navigation={navigation}
    limit={10}
    search={{ placeholder: $t({ defaultMessage: '输入价签申请单号查询' }) }}
    filter={{ defaultValue: { date: PRESET.threeDays }, data: fields() }}
    fetch={findRequests}
    bar={<UnfinishedCard slice={posPriceTagSlice} goOn={() => navigate('retail/pos-price-tag/order')} />}
    keyExtractor={({ price_tag_request_fid }) => price_tag_request_fid}
    renderItem={(request) => <RequestRow request={request} />}
    footer={
      <ConfirmFooter disabled={!mayUseTags('价签申请单-编辑')} onPress={begin}>
        {$t({ defaultMessage: '价签申请' })}
      </ConfirmFooter>
    }
  />
);

export const StackScreen = defineScreen({
  name: 'retail/pos-price-tag/orders',
  component: PriceTagRequests,
  options: { title: $t({ defaultMessage: '价签申请' }) },
});
