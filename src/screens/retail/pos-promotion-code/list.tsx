import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { stateFieldOf } from '#/documents/list/filterFields';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { removeEmoji } from '#/services/text/removeEmoji';
import { dateTypes } from '#/services/text/sharedEnums';
import { ownBranch } from '#/trade/till/promotionBarcode/barcodeKind';
import { barcodeTag, mayEditBarcodes, offerFact, offerNames } from '#/trade/till/promotionBarcode/barcodeState';
import {
  type BarcodeQuery,
  limitTimePolicyBarcodePage,
  type PromotionBarcode,
} from '#/trade/till/promotionBarcode/promotionBarcodeService';

interface Filter {
  date: number;
  state: '' | 'IN_EFFECT' | 'EXPIRED' | 'CANCELED';
}
const usualBarcodeFilter: Filter = { date: PRESET.threeDays, state: '' };

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: dateTypes() },
  stateFieldOf('state', '', [
    { value: 'IN_EFFECT', label: $t({ defaultMessage: '生效中' }) },
    { value: 'EXPIRED', label: $t({ defaultMessage: '已过期' }) },
    { value: 'CANCELED', label: $t({ defaultMessage: '已作废' }) },
  ]),
];

/** The back office has no state for expired barcodes. */
const STATES: Record<Filter['state'], Pick<BarcodeQuery, 'barcode_state' | 'expired'>> = {
  '': {},
  IN_EFFECT: { barcode_state: 'IN_EFFECT', expired: false },
  EXPIRED: { barcode_state: 'IN_EFFECT', expired: true },
  CANCELED: { barcode_state: 'CANCELED' },
};

function findBarcodes({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<PromotionBarcode[]> {
  const [start, end] = getDuration(filter.date);
  return limitTimePolicyBarcodePage({
    keywords: removeEmoji(keywords).trim(),
    page_number: page,
    page_size: limit,
    branch_num: ownBranch().branchNum,
    start_time: `${start} 00:00:00`,
    end_time: `${end} 23:59:59`,
    ...STATES[filter.state],
  });
}

/** Shows the barcodes for short promotions of the user's branch. */
const PromotionBarcodes = ({ navigation }: ScreenProps) => (
  <DocumentList<PromotionBarcode, Filter>
    navigation={navigation}
    search={{ placeholder: $t({ defaultMessage: '输入促销条码查询' }) }}
    filter={{ defaultValue: usualBarcodeFilter, data: fields() }}
    fetch={findBarcodes}
    keyExtractor={({ barcode }) => barcode}
    renderItem={(record) => (
      <DocumentRow
        number={record.barcode}
        state={barcodeTag(record)}
        facts={[
          [$t({ defaultMessage: '促销商品：' }), record.item_name],
          [$t({ defaultMessage: '促销类型：' }), offerNames()[record.policy_type]],
          offerFact(record),
        ]}
        onPress={() => navigate('retail/pos-promotion-code/detail', { id: record.barcode })}
      />
    )}
    footer={
      <ConfirmFooter disabled={!mayEditBarcodes()} onPress={() => navigate('retail/pos-promotion-code/detail')}>
        {$t({ defaultMessage: '新增限时促销条码' })}
      </ConfirmFooter>
    }
  />
);

export const StackScreen = defineScreen({
  name: 'retail/pos-promotion-code/list',
  component: PromotionBarcodes,
  options: { title: $t({ defaultMessage: '限时促销条码列表' }) },
});
