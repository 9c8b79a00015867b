import { createSearchChooser } from '#/components/picker/searchPickers';
import { WHOLE_LIST } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type TransportCompany, transportCompanyList } from '#/services/wms/wmsDeliveryAppointmentService';
import { centreOfUser } from '#/trade/deliveryAppointment/appointment';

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
