import { backOffice } from '#/services/http/calls';

const trelix = backOffice('/trelix/api/quorix.trelix.', 'data');

/** A branch or till group that the payment service settles by itself. */
export interface SubApp {
  sub_app_id: number | string;
  sub_app_name: string;
  out_sub_id: string;
}

const findOwn = trelix.get<{ data?: SubApp[] | null } | undefined>('subapp.findbyappid');
export const getSubAPP = async (): Promise<SubApp[]> => (await findOwn())?.data ?? [];
