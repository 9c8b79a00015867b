/**
 * Lets everything have its turn that waits for no clock, such as the steps of a request that is answered at once. For what
 * must not have happened afterwards; what has to happen is waited for itself.
 */
export async function turnsPass(turns = 20): Promise<void> {
  for (let turn = 0; turn < turns; turn += 1) await new Promise((resolve) => setTimeout(resolve));
}
