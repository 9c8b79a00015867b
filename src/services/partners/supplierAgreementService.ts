import { backOffice } from '#/services/http/calls';

const center = backOffice('/vireon-center/v2/basic', 'content');

export interface SupplierAgreement {
  supplierAgreementNo: string;
  agreementName: string;
  managementStyleType?: string;
}

export interface AgreementQuery {
  supplierNum?: number;
  branchNum?: number;
  branchNums?: number[];
  /** Sends the query in the body, as many branches don't fit into an address. */
  postMethods?: boolean;
}

type Wire = Omit<AgreementQuery, 'postMethods'>;
const findByAddress = center.getList<SupplierAgreement, Wire>('/supplierAgreement/find');
const findByBody = center.postList<SupplierAgreement, Wire>('/supplierAgreement/find');

/** The agreements with a supplier. */
export const getSupplierAgreements = ({ postMethods, ...query }: AgreementQuery): Promise<SupplierAgreement[]> =>
  (postMethods ? findByBody : findByAddress)(query);
