import { createSearchChooser } from '#/components/picker/searchPickers';
import { WHOLE_LIST } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { centreOfUser } from '#/trade/warehouse/deliveryAppointment/appointment';
import {
  type TransportCompany,
  transportCompanyList,
} from '#/trade/warehouse/deliveryAppointment/deliveryAppointmentService';

export const StackScreen = defineScreen({
  name: 'wms/delivery-reservation/freight-company',
  component: createSearchChooser<TransportCompany>({
    fetch: ({ keywords }) => transportCompanyList({ ...centreOfUser(), keyword: keywords }),
    limit: WHOLE_LIST,
    keyOf: ({ transportCompanyNum }) => transportCompanyNum,
    renderItem: ({ transportCompanyName }) => transportCompanyName,
  }),
  options: { title: $t({ defaultMessage: '货运公司' }) },
});
