import { webAddress } from '#/services/platform/webAddress';

/** What the app asks a foreign page, and what it believes of the answers. */

const post = (answer: string): string => `window.ReactNativeWebView.postMessage(JSON.stringify(${answer}))`;
export const TITLE_SCRIPT = post("{title:document.title||'',first:true}");
export const IMAGES_SCRIPT = post("Array.from(document.querySelectorAll('img'),function(img){return img.src})");

type Answer = { title: string } | { images: string[] };

/** An image without a source has the address of nothing. */
const isPicture = (source: unknown): source is string =>
  typeof source === 'string' && /^(https?:\/\/|data:image\/)/i.test(source);

/** Anything else that a page may send is no answer. */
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

/** Copied addresses often lack their beginning. */
export const pageAddress = (typed: string): URL | undefined => {
  const text = typed.trim();
  return text ? webAddress(/^[a-z][a-z\d+.-]*:/i.test(text) ? text : `https://${text}`) : undefined;
};
