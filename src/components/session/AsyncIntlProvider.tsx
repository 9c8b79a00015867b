import type { MessageFormatElement } from '@formatjs/icu-messageformat-parser';
import { type ReactNode, useEffect, useState } from 'react';
import { createIntl, createIntlCache, type IntlShape, RawIntlProvider } from 'react-intl';
import { LOCALES } from '#/services/constants/appConstants';
import { useSession } from '#/services/session/session';
import { setLookup } from '#/services/text/intl';

type Texts = Record<string, string>;
type Messages = Record<string, MessageFormatElement[]>;

/** The Chinese texts stand in the code; the others are fetched when somebody chooses them. */
const catalogues: Record<string, () => Promise<{ default: Texts }>> = {
  'zh-HK': () => import('#assets/messages/zh-HK.json'),
  en: () => import('#assets/messages/en.json'),
  vi: () => import('#assets/messages/vi.json'),
};

/** Anything but plain words: placeholders, quotes and tags. */
const MARKS = /[{}'<#]/;

async function messagesOf(locale: string): Promise<Messages> {
  const fetchCatalogue = catalogues[locale];
  if (!fetchCatalogue) return {};
  const [{ default: texts }, { parse, TYPE }] = await Promise.all([
    fetchCatalogue(),
    import('@formatjs/icu-messageformat-parser'),
  ]);
  const parsed = (text: string): MessageFormatElement[] =>
    MARKS.test(text) ? parse(text) : [{ type: TYPE.literal, value: text }];
  return Object.fromEntries(Object.entries(texts).map(([id, text]) => [id, parsed(text)]));
}

async function formatterFor(locale: string): Promise<IntlShape> {
  const messages = await messagesOf(locale).catch((error): Messages => {
    console.warn(error);
    return {};
  });
  return createIntl({ locale, messages, onError: () => {} }, createIntlCache());
}

interface Props {
  /** Ends when the chosen language is known; the first formatter waits for it. */
  restored: Promise<unknown>;
  children: ReactNode;
}

/** Gives every text its language. Nothing is drawn before the first formatter exists. */
export function AsyncIntlProvider({ restored, children }: Props) {
  const preference = useSession(({ preferences }) => preferences.locale);
  const locale = LOCALES.find(({ value }) => value === preference)?.value ?? LOCALES[0]!.value;
  const [intl, setIntl] = useState<IntlShape>();

  useEffect(() => {
    let isCurrent = true;
    const speak = async () => {
      await restored;
      if (!isCurrent) return;
      const formatter = await formatterFor(locale);
      if (!isCurrent) return;
      setLookup((descriptor, values) => formatter.formatMessage(descriptor, values));
      setIntl(formatter);
    };
    void speak();
    return () => {
      isCurrent = false;
    };
  }, [locale, restored]);

  if (!intl) return null;
  // What is drawn keeps its texts until it is drawn anew, so a new language begins with a new tree.
  return (
    <RawIntlProvider key={intl.locale} value={intl}>
      {children}
    </RawIntlProvider>
  );
}
