import dayjs from 'dayjs';
import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { pickPeriod } from '#/components/picker/pickers';
import { useWaitToast } from '#/components/picker/useOffer';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { quickOrderOptions } from '#/trade/fund/supplier/quickOrderTypes';
import { type FundSupplier, findvalidtypes, type OtherPayableQuery } from '#/trade/fund/supplier/supplierFundService';

export interface Params {
  supplier: FundSupplier;
}

const day = (date: dayjs.Dayjs): string => date.format('YYYY-MM-DD');

function firstQuery({ user_center_partner_id }: FundSupplier): OtherPayableQuery {
  const today = dayjs();
  return {
    begin_date: day(today.startOf('month')),
    end_date: day(today),
    date: day(today.subtract(1, 'day')),
    quick_order_type: '',
    dst_partner_id: user_center_partner_id,
  };
}

/** Asks for the period of the documents' audits, two years at most. */
function pickAuditPeriod({ begin_date: start, end_date: end }: OtherPayableQuery) {
  const now = dayjs();
  const earliest = now.subtract(2, 'year');
  const [startMinDate, startMaxDate] = [earliest.toDate(), now.toDate()];
  return pickPeriod({
    mode: 'date',
    start,
    end,
    timeSpan: now.startOf('day').diff(earliest.startOf('day'), 'day'),
    startMinDate,
    startMaxDate,
    endMinDate: startMinDate,
    endMaxDate: startMaxDate,
  });
}

/** Filters the business documents for a new payable. */
function PayableSources({ route }: ScreenProps<Params>) {
  const { supplier } = route.params;
  const [query, setQuery] = useState(() => firstQuery(supplier));
  const { data: options = [], isLoading } = useLoad(
    async () => {
      const offered = quickOrderOptions(
        await findvalidtypes({ quick_order_types: ['收货单', '退货单'], enable: true }),
      );
      setQuery((held) => ({ ...held, quick_order_type: held.quick_order_type || offered[0]!.value }));
      return offered;
    },
    [],
    { onError: tellFailure },
  );
  useWaitToast(isLoading);
  const choose = () =>
    query.quick_order_type
      ? navigate('fund/supplier-fund-accounts/payable-other-orders', { supplier, queries: query })
      : Toast.fail($t({ defaultMessage: '单据类型不允许为空' }));
  const today = dayjs();
  return (
    <FormPage
      draft={query}
      onChange={setQuery}
      groups={[
        {
          rows: [
            { type: 'options', title: $t({ defaultMessage: '单据类型' }), field: 'quick_order_type', options },
            {
              type: 'date',
              title: $t({ defaultMessage: '业务日期' }),
              field: 'date',
              minDate: today.subtract(2, 'year').toDate(),
              maxDate: today.endOf('day').toDate(),
            },
            {
              type: 'choice',
              title: $t({ defaultMessage: '业务单据审核时间' }),
              text: query.begin_date && query.end_date && `${query.begin_date}~${query.end_date}`,
              open: () => picked(pickAuditPeriod(query), (_, { start, end }) => ({ begin_date: start, end_date: end })),
            },
          ],
        },
      ]}
    >
      <ConfirmFooter onPress={choose}>{$t({ defaultMessage: '选择业务单据' })}</ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/supplier-fund-accounts/payable-other-orders-params',
  component: PayableSources,
  options: { title: $t({ defaultMessage: '供应商资金账务' }) },
});
