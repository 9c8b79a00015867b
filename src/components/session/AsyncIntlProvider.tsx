import { Fragment, type ReactNode, useEffect, useState } from 'react';
import { useSession } from '#/services/session/session';
import { catalogueOf, localeOf, setCatalogue } from '#/services/text/languages';

interface Props {
  /** Resolves when the stored language is known. The first texts wait for it. */
  restored: Promise<unknown>;
  children: ReactNode;
}

/** Provides the language of all texts. Nothing is drawn before the language is known. */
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

  // Memoised elements keep their texts, so a change of the language mounts everything again.
  return spoken && <Fragment key={spoken}>{children}</Fragment>;
}
