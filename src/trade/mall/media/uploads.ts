import { useSyncExternalStore } from 'react';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { isRecord } from '#/services/http/outbound';
import { messageOf } from '#/services/http/reply';
import { createFollowers } from '#/services/platform/followers';
import { uuid } from '#/services/platform/uuid';
import { $t } from '#/services/text/intl';
import { storeFilm, storePicture } from '#/trade/mall/media/storeMedia';

/** A picture or film in a record of the mall. */
export interface MallMedia {
  id?: number | string;
  /** The address of the stored picture, or that on the device until then. */
  url: string;
  /** The id of the upload, for a picture from this device. */
  upload?: string;
}

/** Some records hold only the address of a picture. A new picture is an object until it is sent. */
export type MediaAddress = string | MallMedia;
export const asMedia = (held: MediaAddress): MallMedia => (typeof held === 'string' ? { url: held } : held);
export const addressOf = (held: MediaAddress): string => (typeof held === 'string' ? held : held.url);

export interface Upload {
  state: 'sending' | 'failed' | 'stored';
  /** The uploaded share, from 0 to 1. */
  share: number;
  /** Why the upload has failed. */
  reason?: string;
  /** The address of the stored picture. */
  url?: string;
}

interface Job {
  file: PickedFile;
  now: Upload;
  /** Resolves when the present try has ended, also if it has failed. */
  ended: Promise<void>;
}

/**
 * Uploads belong to no screen: a slot may be scrolled away, its block moved, or its part closed while they run. Records
 * refer to them by id, and get the stored addresses when they are sent.
 */
const jobs = new Map<string, Job>();
const { follow, tell } = createFollowers();

/** Replaced at each change, so that components draw again. */
let shown: ReadonlyMap<string, Upload> = new Map();

function change(job: Job, to: Partial<Upload>): void {
  job.now = { ...job.now, ...to };
  shown = new Map(Array.from(jobs, ([upload, { now }]) => [upload, now]));
  tell();
}

/** Few uploads run at once, so that other requests get through. */
const AT_ONCE = 2;
let running = 0;
const waiting: (() => void)[] = [];
async function inTurn(work: () => Promise<void>): Promise<void> {
  if (running >= AT_ONCE) await new Promise<void>((go) => waiting.push(go));
  else running++;
  try {
    await work();
  } finally {
    const next = waiting.shift();
    if (next) next();
    else running--;
  }
}

function start(job: Job): void {
  const { file } = job;
  const store = file.mime.startsWith('video/') ? storeFilm : storePicture;
  change(job, { state: 'sending', share: 0, reason: undefined });
  job.ended = inTurn(async () => {
    try {
      const url = await store(file, (share) => change(job, { share }));
      change(job, { state: 'stored', share: 1, url });
    } catch (error) {
      change(job, { state: 'failed', reason: messageOf(error) });
    }
  });
}

/** Starts an upload. The returned picture can be shown and put into a record at once. */
export function uploadFile(file: PickedFile): MallMedia {
  const upload = uuid();
  const job: Job = { file, now: { state: 'sending', share: 0 }, ended: Promise.resolve() };
  jobs.set(upload, job);
  start(job);
  return { url: file.path, upload };
}

/** Repeats a failed upload. */
export function uploadAgain(upload: string): void {
  const job = jobs.get(upload);
  if (job?.now.state === 'failed') start(job);
}

/** The uploads of this session, by their names. */
export const useUploads = (): ReadonlyMap<string, Upload> => useSyncExternalStore(follow, () => shown);

/** Returns the uploads that a record refers to, at any depth. */
const uploadsIn = (value: unknown): string[] => {
  if (Array.isArray(value)) return value.flatMap(uploadsIn);
  if (!isRecord(value)) return [];
  return typeof value.upload === 'string' ? [value.upload] : Object.values(value).flatMap(uploadsIn);
};

/** Returns the record with the addresses of the pictures that are stored by now. */
export function withAddresses<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.map(withAddresses) as Value;
  if (!isRecord(value)) return value;
  if (typeof value.upload !== 'string')
    return Object.fromEntries(Object.entries(value).map(([name, inner]) => [name, withAddresses(inner)])) as Value;
  const { upload, ...media } = value;
  const stored = jobs.get(upload)?.now.url;
  return stored ? ({ ...media, url: stored } as Value) : value;
}

/**
 * Returns the record with the addresses of its pictures. Waits for running uploads and repeats failed ones. Returns a
 * text that says why pictures are missing if that fails.
 */
export async function storedMedia<Value extends object>(record: Value): Promise<Value | string> {
  const wanted = [...new Set(uploadsIn(record))];
  if (!wanted.length) return record;
  const found = wanted.flatMap((upload) => jobs.get(upload) ?? []);
  if (found.length < wanted.length) return $t({ defaultMessage: '图片已失效，请移除后重新添加' });
  for (const job of found) if (job.now.state === 'failed') start(job);
  await Promise.all(found.map(({ ended }) => ended));
  const missing = found.filter(({ now }) => now.state !== 'stored');
  if (!missing.length) return withAddresses(record);
  return $t(
    { defaultMessage: '{count}个图片或视频上传失败：{reason}' },
    { count: missing.length, reason: missing[0]!.now.reason ?? '' },
  );
}

/** A check that makes a save wait for its pictures and sends their addresses. The form stays as it is. */
export async function picturesStored<Edited extends { record: object }>(edited: Edited) {
  const record = await storedMedia(edited.record);
  return typeof record === 'string' ? record : { doc: { ...edited, record }, next: 'goOn' as const };
}
