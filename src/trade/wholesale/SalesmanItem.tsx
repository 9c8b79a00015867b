import { PickItem } from '#/components/picker/PickItem';
import { pickEmployee } from '#/components/picker/pickers';
import { $t } from '#/services/text/intl';

export interface Salesman {
  orderSeller: string;
  employeeNum?: number;
}

interface Props {
  order: Salesman;
  onChange: (salesman: Salesman) => void;
}

/** The salesman of a document. */
export const SalesmanItem = ({ order: { orderSeller, employeeNum = 0 }, onChange }: Props) => (
  <PickItem
    title={$t({ defaultMessage: '销售员' })}
    extra={orderSeller}
    pick={() => pickEmployee({ value: orderSeller ? { employeeNum, employeeName: orderSeller } : undefined })}
    onChange={(chosen) => onChange({ orderSeller: chosen.employeeName, employeeNum: chosen.employeeNum })}
  />
);
