import AsyncStorage from '@react-native-async-storage/async-storage';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import type { GalleryImage } from '#/services/commonService/images';
import { type AppUser, getUsers } from '#/services/commonService/partners';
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

/** Those who are still there. While nobody can say who is, all of them stay. */
async function present(users: AppUser[]): Promise<AppUser[]> {
  const all = users.length ? await getUsers().catch(() => undefined) : undefined;
  return all ? users.filter(({ appUserNum }) => all.some((user) => user.appUserNum === appUserNum)) : users;
}

/** A browser forgets the files it was given when the page is loaded anew. */
const isThere = async ({ url }: GalleryImage): Promise<boolean> =>
  !url.startsWith('blob:') ||
  fetch(url).then(
    () => true,
    () => false,
  );

async function restore(): Promise<Draft | undefined> {
  const stored = await AsyncStorage.getItem(KEY);
  if (!stored) return;
  const draft: Draft = { ...blank, ...JSON.parse(stored) };
  const [users, found] = await Promise.all([present(draft.users), Promise.all(draft.images.map(isThere))]);
  return { ...draft, users, images: draft.images.filter((_, place) => found[place]) };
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
    // Nothing stays behind for whoever signs in next.
    if (draft === blank || isDropped.current || getSession().user.userId !== writer) return;
    AsyncStorage.setItem(KEY, JSON.stringify(draft)).catch(console.warn);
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
