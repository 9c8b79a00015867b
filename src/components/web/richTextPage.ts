/** Sends the index of a tapped picture and the addresses of all pictures to the app. */
export const tapScript = `document.addEventListener('click',function(event){
if(event.target.tagName!=='IMG')return;
var sources=Array.prototype.map.call(document.images,function(image){return image.src});
var message=[sources.lastIndexOf(event.target.src)].concat(sources).join('\\n');
if(window.ReactNativeWebView)window.ReactNativeWebView.postMessage(message);
else window.parent.postMessage(message,'*');
});`;

/** The hash of the script above. The page's policy allows no other script. */
export const TAP_SCRIPT_HASH = 'sha256-KcR68DrOm0dKxvO74TWNgSm1wQTE6Kuvdh5KyAcRDpA=';

const FONTS =
  '-apple-system,BlinkMacSystemFont,"PingFang SC","Hiragino Sans GB","Microsoft YaHei",Roboto,"Helvetica Neue",Arial,sans-serif';

const STYLE = `html,body{width:100%;height:100%;margin:0;padding:0}
body{color:#333;font-family:${FONTS};overflow-wrap:anywhere}
img{width:100%!important;height:auto!important}`;

const fixedLength = (side: string) =>
  new RegExp(`(<img\\b[^>]*?)\\s${side}\\s*=\\s*(?:"\\s*\\d+\\s*"|'\\s*\\d+\\s*')`, 'gi');
const [width, height] = [fixedLength('width'), fixedLength('height')];

/** Removes lengths in pixels from pictures, which are drawn in the page's width and would be distorted. */
export const freePictures = (html: string): string => html.replace(width, '$1').replace(height, '$1');

/**
 * Keeps a text from replacing its own page by a "refresh" in a `meta` or by a link with its own target. All links open
 * a new window.
 */
export const keepInPlace = (html: string): string =>
  html.replace(/<meta(?=[\s/>])/gi, '<x-meta').replace(/([\s"'/])target(?=\s*=)/gi, '$1data-target');

/** A whole page around a text from the back office, laid out for a phone. */
export const richTextPage = (html: string, { reportsTaps }: { reportsTaps: boolean }): string => `<!DOCTYPE html>
<html lang="zh-CN">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="script-src ${reportsTaps ? `'${TAP_SCRIPT_HASH}'` : "'none'"}; object-src 'none'; frame-src 'none'; form-action 'none'">
<meta name="viewport" content="width=device-width,initial-scale=1,maximum-scale=1,user-scalable=no">
<meta name="format-detection" content="telephone=no">
<base target="_blank">
<style>${STYLE}</style>
${reportsTaps ? `<script>${tapScript}</script>` : ''}
</head>
<body>${keepInPlace(freePictures(html))}</body>
</html>`;

export interface TappedPicture {
  index: number;
  images: { url: string }[];
}

export function readTap(message: string): TappedPicture {
  const [index, ...addresses] = message.split('\n');
  return { index: Number(index), images: addresses.map((url) => ({ url })) };
}

/** Escapes a plain text for HTML. */
export const escapeHtml = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
