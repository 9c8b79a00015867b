import { jobQueue } from '#/services/platform/inTurn';

const queues = new Map<string, ReturnType<typeof jobQueue>>();

/** A job travels in many packets: a second one for the same device waits until the first has ended. */
export function onDevice<Result>(id: string, job: () => Promise<Result>): Promise<Result> {
  const queue = queues.get(id) ?? jobQueue();
  queues.set(id, queue);
  return queue(job);
}
