import { Fragment, type ReactNode, useEffect, useState } from 'react';
import { useSession } from '#/services/session/session';
import { catalogueOf, localeOf, setCatalogue } from '#/services/text/languages';

interface Props {
  /** Ends when the chosen language is known; the first texts wait for it. */
  restored: Promise<unknown>;
  children: ReactNode;
}

/** Gives every text its language. Nothing is drawn before the language is known. */
export function AsyncIntlProvider({ restored, children }: Props) {
  const locale = useSession(({ preferences }) => localeOf(preferences.locale));
  const [spoken, setSpoken] = useState<string>();

  useEffect(() => {
    let isCurrent = true;
    const change = async () => {
      await restored;
      if (!isCurrent) return;
      const catalogue = await catalogueOf(locale);
      if (!isCurrent) return;
      setCatalogue(catalogue);
      setSpoken(locale);
    };
    void change();
    return () => {
      isCurrent = false;
    };
  }, [locale, restored]);

  // What is drawn keeps its texts until it is drawn anew, so a new language begins with a new tree.
  return spoken && <Fragment key={spoken}>{children}</Fragment>;
}
