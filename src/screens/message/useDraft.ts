import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import type { GalleryImage } from '#/services/documents/images';
import { type AppUser, getUsers } from '#/services/partners/partners';
import { followFiles } from '#/services/platform/movedFiles';
import { getSession } from '#/services/session/session';

/** Where the device keeps the message that somebody is writing. */
const KEY = 'message/edit';

export interface Draft {
  /** Who gets it, in the order chosen. */
  users: AppUser[];
  images: GalleryImage[];
  topic: string;
  content: string;
}

const blank: Draft = { users: [], images: [], topic: '', content: '' };

/** Returns the users who are still there. While nobody can say who is, all of them stay. */
async function present(users: AppUser[]): Promise<AppUser[]> {
  const all = users.length ? await getUsers().catch(() => undefined) : undefined;
  return all ? users.filter(({ appUserNum }) => all.some((user) => user.appUserNum === appUserNum)) : users;
}

/** A browser forgets the address of a file when the page is loaded anew, so the file itself takes its place. */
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

/** Where there is no room for the pictures, the text is kept without them. */
const keep = (draft: Draft): Promise<void> => write(draft).catch(() => write({ ...draft, images: [] }));

async function restore(): Promise<Draft | undefined> {
  const stored = await AsyncStorage.getItem(KEY);
  if (!stored) return;
  const draft: Draft = { ...blank, ...JSON.parse(followFiles(stored)) };
  return { ...draft, users: await present(draft.users) };
}

/** The message in the making. It outlives the screen and the app, until it is dropped. */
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
    // A draft is stored only for the user who wrote it.
    if (draft === blank || isDropped.current || getSession().user.userId !== writer) return;
    keep(draft).catch(console.warn);
  });
  useEffect(() => {
    const timer = setTimeout(() => store(), 1000);
    return () => clearTimeout(timer);
  }, [draft]);
  // What was typed last goes along when the screen closes.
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
