import { backOffice } from '#/services/http/calls';

/** The service for the members of shops, which identifies branches by the ids of the user centre. */
export const memberCenter = backOffice('/dorvik/api/quorix.crm.business.', 'data');

/** Returns `nothing` for an empty list of branches, as the service could reply with figures of the whole company. */
export const ofSomeBranches =
  <Sent extends { branch_ids: readonly number[] }, Answer>(
    ask: (sent: Sent) => Promise<Answer>,
    nothing: NoInfer<Answer>,
  ) =>
  async (sent: Sent): Promise<Answer> =>
    sent.branch_ids.length ? ask(sent) : nothing;
