import { createSearchChooser } from '#/components/picker/searchPickers';
import { WHOLE_LIST } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { centreOfUser } from '#/trade/warehouse/deliveryAppointment/appointment';
import {
  type AppointmentWave,
  fetchCanAppointmentLimit,
} from '#/trade/warehouse/deliveryAppointment/deliveryAppointmentService';

/** The day whose waves are offered. */
export interface Params {
  /** "YYYY-MM-DD HH:mm:ss" */
  dateFrom: string;
  dateTo: string;
}

export const StackScreen = defineScreen({
  name: 'wms/delivery-reservation/appointment-wave',
  component: createSearchChooser<AppointmentWave, Params>({
    fetch: ({ keywords }, { dateFrom, dateTo }) =>
      fetchCanAppointmentLimit({ ...centreOfUser(), keyword: keywords, dateFrom, dateTo }),
    limit: WHOLE_LIST,
    keyOf: ({ limitName }) => limitName,
    renderItem: ({ limitName }) => limitName,
  }),
  options: { title: $t({ defaultMessage: '预约波次' }) },
});
