/**
 * Lets pending promises finish, such as the steps of a request that is answered at once. Use it before checking that
 * something did not happen; otherwise wait for the result itself.
 */
export async function turnsPass(turns = 20): Promise<void> {
  for (let turn = 0; turn < turns; turn += 1) await new Promise((resolve) => setTimeout(resolve));
}
