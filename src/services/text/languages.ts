import { LOCALES } from '#/services/platform/appConstants';
import { type Catalogue, lookupIn, setLookup } from '#/services/text/intl';

/** The Chinese texts stand in the code; the others are fetched when somebody chooses them. */
const catalogues: Record<string, () => Promise<{ default: Catalogue }>> = {
  'zh-HK': () => import('#assets/messages/zh-HK.json'),
  en: () => import('#assets/messages/en.json'),
  vi: () => import('#assets/messages/vi.json'),
};

/** The language that a preference stands for. */
export const localeOf = (preference: string | undefined): string =>
  LOCALES.find(({ value }) => value === preference)?.value ?? LOCALES[0].value;

/** The texts of a language; none where they can't be fetched, so that the Chinese ones are shown. */
export async function catalogueOf(locale: string): Promise<Catalogue | undefined> {
  try {
    return (await catalogues[locale]?.())?.default;
  } catch (error) {
    console.warn(error);
    return undefined;
  }
}

export const setCatalogue = (catalogue: Catalogue | undefined): void => setLookup(lookupIn(catalogue));
