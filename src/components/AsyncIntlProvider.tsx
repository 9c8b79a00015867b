import { type ReactNode, useEffect, useState } from 'react';
import { createIntl, createIntlCache, type IntlShape, RawIntlProvider } from 'react-intl';
import { LOCALES } from '#/services/appConstants';
import { setLookup } from '#/services/intl';
import { useSession } from '#/services/session/session';

type Messages = Record<string, string>;

/** The Chinese texts stand in the code; the others are fetched when somebody chooses them. */
const catalogues: Record<string, () => Promise<{ default: Messages }>> = {
  'zh-HK': () => import('#assets/messages/zh-HK.json'),
  en: () => import('#assets/messages/en.json'),
  vi: () => import('#assets/messages/vi.json'),
};

async function formatterFor(locale: string): Promise<IntlShape> {
  let messages: Messages = {};
  try {
    messages = (await catalogues[locale]?.())?.default ?? {};
  } catch (error) {
    console.warn(error);
  }
  return createIntl({ locale, messages, onError: () => {} }, createIntlCache());
}

/** Gives every text its language. Nothing is drawn before the first formatter exists. */
export function AsyncIntlProvider({ children }: { children: ReactNode }) {
  const preference = useSession(({ preferences }) => preferences.locale);
  const locale = LOCALES.find(({ value }) => value === preference)?.value ?? LOCALES[0]!.value;
  const [intl, setIntl] = useState<IntlShape>();

  useEffect(() => {
    let isCurrent = true;
    formatterFor(locale).then((formatter) => {
      if (!isCurrent) return;
      setLookup((descriptor, values) => formatter.formatMessage(descriptor, values));
      setIntl(formatter);
    });
    return () => {
      isCurrent = false;
    };
  }, [locale]);

  if (!intl) return null;
  // What is drawn keeps its texts until it is drawn anew, so a new language begins with a new tree.
  return (
    <RawIntlProvider key={intl.locale} value={intl}>
      {children}
    </RawIntlProvider>
  );
}
