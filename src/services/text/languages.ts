import { LOCALES } from '#/services/platform/appConstants';
import { type Catalogue, lookupIn, setLookup } from '#/services/text/intl';

/** The Chinese texts are in the code. The others are loaded when a user chooses their language. */
const catalogues: Record<string, () => Promise<{ default: Catalogue }>> = {
  'zh-HK': () => import('#assets/messages/zh-HK.json'),
  en: () => import('#assets/messages/en.json'),
  vi: () => import('#assets/messages/vi.json'),
};

/** Returns the language for a stored preference. */
export const localeOf = (preference: string | undefined): string =>
  LOCALES.find(({ value }) => value === preference)?.value ?? LOCALES[0].value;

/** Returns the texts of a language, or undefined if they can't be loaded; then the Chinese texts are shown. */
export async function catalogueOf(locale: string): Promise<Catalogue | undefined> {
  try {
    return (await catalogues[locale]?.())?.default;
  } catch (error) {
    console.warn(error);
    return undefined;
  }
}

export const setCatalogue = (catalogue: Catalogue | undefined): void => setLookup(lookupIn(catalogue));
