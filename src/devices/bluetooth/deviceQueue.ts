import { jobQueue } from '#/services/platform/inTurn';

const queues = new Map<string, ReturnType<typeof jobQueue>>();

/** Runs jobs for the same device one after the other, as each is sent in many packets. */
export function onDevice<Result>(id: string, job: () => Promise<Result>): Promise<Result> {
  const queue = queues.get(id) ?? jobQueue();
  queues.set(id, queue);
  return queue(job);
}
