import { backOffice } from '#/services/http/calls';

/** The service that knows the members of the shops. It knows branches by the ids of the user centre. */
export const memberCenter = backOffice('/dorvik/api/quorix.crm.business.', 'data');

/** There is nothing to know of no branches. Asked without them, the service could answer for the whole company. */
export const ofSomeBranches =
  <Sent extends { branch_ids: readonly number[] }, Answer>(
    ask: (sent: Sent) => Promise<Answer>,
    nothing: NoInfer<Answer>,
  ) =>
  async (sent: Sent): Promise<Answer> =>
    sent.branch_ids.length ? ask(sent) : nothing;
