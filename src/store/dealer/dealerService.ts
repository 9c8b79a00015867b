import { backOffice } from '#/services/http/calls';
import type { Setting } from '#/services/session/setting';
import type { ClientFields } from '#/services/session/user';

const wholesale = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** A wholesale client as its supplier keeps it. */
export interface ClientRecord extends ClientFields {
  branchNum: number;
  userCenterPartnerId?: number;
}

interface ChildClientQuery {
  /** The client whose outlets are wanted. */
  parentClient?: string;
  parentClientFids: string[];
  /** Part of the outlet's name. */
  keywords?: string;
}

/** The book parameters that a wholesale client's orders follow. */
export const getDealerSettins = wholesale.get<Partial<Setting>>('chaindelivery.find');

export const getChildPOSClient = wholesale.post<ClientRecord[], ChildClientQuery>('client.getchild', {
  write: ({ parentClient, parentClientFids }) => ({ parentClientFid: parentClient, parentClientFids }),
  read: (clients: ClientRecord[] | null, { keywords = '' }) =>
    (clients ?? []).filter(({ clientName }) => !keywords || clientName.includes(keywords)),
});

/** Prepares the cart of a wholesale client who has just signed in; there is no cart to prepare yet. */
export const initDealer = async (): Promise<void> => {};
