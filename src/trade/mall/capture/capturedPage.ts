import { webAddress } from '#/services/platform/webAddress';

/** The scripts that run in a foreign page, and the checks of their answers. */

const post = (answer: string): string => `window.ReactNativeWebView.postMessage(JSON.stringify(${answer}))`;
export const TITLE_SCRIPT = post("{title:document.title||'',first:true}");
export const IMAGES_SCRIPT = post("Array.from(document.querySelectorAll('img'),function(img){return img.src})");

type Answer = { title: string } | { images: string[] };

/** Leaves out images without an address. */
const isPicture = (source: unknown): source is string =>
  typeof source === 'string' && /^(https?:\/\/|data:image\/)/i.test(source);

/** Ignores everything else that a page may send. */
export function answerIn(text: string): Answer | undefined {
  let said: unknown;
  try {
    said = JSON.parse(text);
  } catch {
    return undefined;
  }
  if (Array.isArray(said)) return { images: [...new Set(said.filter(isPicture))] };
  const { first, title } = (said ?? {}) as { first?: unknown; title?: unknown };
  return first === true && typeof title === 'string' ? { title } : undefined;
}

/** Completes a copied address that lacks its protocol. */
export const pageAddress = (typed: string): URL | undefined => {
  const text = typed.trim();
  return text ? webAddress(/^[a-z][a-z\d+.-]*:/i.test(text) ? text : `https://${text}`) : undefined;
};
