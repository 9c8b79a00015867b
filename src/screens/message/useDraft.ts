import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import type { GalleryImage } from '#/services/documents/images';
import { type AppUser, getUsers } from '#/services/partners/partners';
import { followFiles } from '#/services/platform/movedFiles';
import { getSession } from '#/services/session/session';

/** The key of the unfinished message on the device. */
const KEY = 'message/edit';

export interface Draft {
  /** The receivers, in the order of the choice. */
  users: AppUser[];
  images: GalleryImage[];
  topic: string;
  content: string;
}

const blank: Draft = { users: [], images: [], topic: '', content: '' };

/** Returns the users who still exist. If the list can't be read, all of them stay. */
async function present(users: AppUser[]): Promise<AppUser[]> {
  const all = users.length ? await getUsers().catch(() => undefined) : undefined;
  return all ? users.filter(({ appUserNum }) => all.some((user) => user.appUserNum === appUserNum)) : users;
}

/** Returns the picture with its content as the address, as browsers forget the address of a file after a reload. */
export async function lasting(image: GalleryImage): Promise<GalleryImage> {
  if (!image.url.startsWith('blob:')) return image;
  const file = await (await fetch(image.url)).blob();
  const url = await new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
  return { ...image, url };
}

const write = (draft: Draft): Promise<void> => AsyncStorage.setItem(KEY, JSON.stringify(draft));

/** Stores the draft, without its pictures if the space is too small. */
const keep = (draft: Draft): Promise<void> => write(draft).catch(() => write({ ...draft, images: [] }));

async function restore(): Promise<Draft | undefined> {
  const stored = await AsyncStorage.getItem(KEY);
  if (!stored) return;
  const draft: Draft = { ...blank, ...JSON.parse(followFiles(stored)) };
  return { ...draft, users: await present(draft.users) };
}

/** Keeps an unfinished message after the screen or the app is closed, until it is removed. */
export function useDraft() {
  const [draft, setDraft] = useState(blank);
  const [writer] = useState(() => getSession().user.userId);
  const isDropped = useRef(false);

  const { run: load } = useRequest(restore, {
    onSuccess: (stored) => stored && setDraft(stored),
    onError: console.warn,
  });
  useEffect(() => void load(), []);

  const store = useEffectEvent(() => {
    // Only stores a draft for the user who wrote it.
    if (draft === blank || isDropped.current || getSession().user.userId !== writer) return;
    keep(draft).catch(console.warn);
  });
  useEffect(() => {
    const timer = setTimeout(() => store(), 1000);
    return () => clearTimeout(timer);
  }, [draft]);
  // Stores the last changes when the screen closes.
  useEffect(() => () => store(), []);

  return {
    draft,
    change: (changes: (draft: Draft) => Partial<Draft>) => setDraft((current) => ({ ...current, ...changes(current) })),
    async drop() {
      isDropped.current = true;
      await AsyncStorage.removeItem(KEY).catch(console.warn);
    },
  };
}
