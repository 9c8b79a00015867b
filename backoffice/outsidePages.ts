import type { World } from './world';

/** Simulated foreign pages. They have another origin than the app, as the same machine is called by its other name. */
export const outsideAddress = ({ url }: Pick<World, 'url'>, path: string): string =>
  `${url.replace('//localhost', '//127.0.0.1')}${path}`;

const page = (title: string, body: string): string => `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1">
<title>${title}</title>
<style>
body{margin:0;padding:56px 16px 24px;color:#333;font:15px/1.5 -apple-system,"PingFang SC","Microsoft YaHei",sans-serif}
h1{margin:0 0 4px;font-size:20px}
p{margin:0 0 16px;color:#666}
button{margin:0 8px 8px 0;padding:8px 14px;border:1px solid #bbb;border-radius:18px;background:#fff;font:inherit}
li{padding:6px 0;border-top:1px solid #eee;overflow-wrap:anywhere}
ol{padding:0;list-style:none}
</style>
${body}
</html>`;

/** A web app that uses every function that the app offers to such pages. */
const inspection = page(
  '门店巡检',
  `<h1>门店巡检</h1>
<p id="user">正在读取用户…</p>
<div id="methods"></div>
<ol id="answers"></ol>
<script>
const asked = new Map();
let last = 0;
function ask(name, params) {
  const id = ++last;
  const message = JSON.stringify({ type: 'METHOD', target: { name, id, params } });
  if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(message);
  else window.parent.postMessage(message, '*');
  return new Promise((resolve) => asked.set(id, resolve));
}
addEventListener('message', ({ data }) => {
  const answer = JSON.parse(data);
  asked.get(answer.id)?.(answer);
});
async function show(name, params) {
  const { status, data } = await ask(name, params);
  const line = document.createElement('li');
  line.textContent = name + ' ' + status + (data === undefined ? '' : ' ' + JSON.stringify(data));
  document.getElementById('answers').prepend(line);
}
const offered = {
  扫码: () => show('SCAN_CODE'),
  凭证: () => show('CHECK_ACCESS_TOKEN'),
  付款: () => show('REQUEST_PAYMENT', { type: 'bankabc', tradeNO: '20240001' }),
  深色胶囊: () => show('SET_CAPSULE', { style: 'light' }),
  打开关于: () => show('NAVIGATE', { name: 'homepage/about' }),
  继续: () => show('NEXT_ACTION', { type: 'ACTION_CONTINUE' }),
  退出: () => ask('EXIT'),
};
for (const [label, act] of Object.entries(offered)) {
  const button = document.createElement('button');
  button.textContent = label;
  button.onclick = act;
  document.getElementById('methods').append(button);
}
ask('GET_USER_INFO').then(({ data }) => {
  document.getElementById('user').textContent = data.name + ' · ' + data.branch.name;
});
ask('SYNC_ROUTES', ['/']).then(({ data }) => {
  if (data.payload) document.querySelector('p').append(' · ' + JSON.stringify(data.payload));
});
</script>`,
);

/** Lists what stands in the address of a page. */
const given = `<ol id="given"></ol>
<script>
for (const [name, value] of new URLSearchParams(location.search)) {
  const line = document.createElement('li');
  line.textContent = name + '：' + value;
  document.getElementById('given').append(line);
}
</script>`;

/** Shows the user data that it gets. */
const chat = page('在线客服', `<h1>在线客服</h1>\n<p>您好，请问有什么可以帮您？</p>\n${given}`);

/** The page of an external payment. */
const cashier = page(
  '收银台',
  `<h1>收银台</h1>
<p>付款已提交，请返回应用查看结果。</p>
<p id="order"></p>
<script>
document.getElementById('order').textContent = '付款单 ' + new URLSearchParams(location.search).get('order');
</script>`,
);

/** The page for a file that a service has written. */
const statement = page('对账单', '<h1>对账单</h1>\n<p>对账单已生成。</p>');

/** A player for the recordings of a camera above a till, for both platforms. */
const player = page(
  '视频回放',
  `<h1>视频回放</h1>
<p id="recording"></p>
<script>
document.getElementById('recording').textContent = new URLSearchParams(location.search).get('url');
</script>`,
);

/** The report service's page about a product. */
const goodsReport = page('商品分析', `<h1>商品分析</h1>\n${given}`);

export const outsidePages: Record<string, string> = {
  '/outside/inspection': inspection,
  '/outside/cashier': cashier,
  '/outside/goods-report': goodsReport,
  '/out/statement.xlsx': statement,
  '/chat/h5/v6/index.html': chat,
  '/invoice/ezuikitLive': player,
  '/invoice/jessibucaLive': player,
};

/** The QR code of the customer service. */
const modules =
  'M4 4h7v1h-7ZM12 4h5v1h-5ZM18 4h7v1h-7ZM4 5h1v5h-1ZM10 5h1v5h-1ZM12 5h2v1h-2ZM15 5h2v1h-2ZM18 5h1v5h-1ZM24 5h1v5h-1ZM6 6h3v3h-3ZM13 6h3v1h-3ZM20 6h3v3h-3ZM13 7h1v1h-1ZM15 7h2v1h-2ZM12 8h1v3h-1ZM16 8h1v1h-1ZM14 9h1v2h-1ZM4 10h7v1h-7ZM16 10h1v1h-1ZM18 10h7v1h-7ZM12 11h4v1h-4ZM4 12h3v1h-3ZM9 12h2v1h-2ZM12 12h9v1h-9ZM23 12h2v1h-2ZM4 13h1v2h-1ZM7 13h1v1h-1ZM9 13h1v1h-1ZM12 13h2v1h-2ZM21 13h1v1h-1ZM24 13h1v2h-1ZM7 14h2v1h-2ZM10 14h1v1h-1ZM12 14h1v1h-1ZM14 14h1v1h-1ZM17 14h4v1h-4ZM22 14h1v1h-1ZM6 15h1v1h-1ZM9 15h1v1h-1ZM11 15h1v1h-1ZM13 15h1v1h-1ZM16 15h1v1h-1ZM21 15h1v1h-1ZM5 16h1v1h-1ZM7 16h1v1h-1ZM10 16h1v1h-1ZM14 16h1v1h-1ZM17 16h5v1h-5ZM24 16h1v1h-1ZM12 17h2v1h-2ZM15 17h1v1h-1ZM19 17h1v1h-1ZM21 17h4v1h-4ZM4 18h7v1h-7ZM15 18h5v1h-5ZM21 18h2v1h-2ZM24 18h1v1h-1ZM4 19h1v5h-1ZM10 19h1v5h-1ZM12 19h1v1h-1ZM15 19h1v1h-1ZM19 19h1v1h-1ZM6 20h3v3h-3ZM15 20h5v1h-5ZM24 20h1v1h-1ZM14 21h1v2h-1ZM20 21h1v1h-1ZM22 21h1v1h-1ZM12 22h1v3h-1ZM17 22h5v1h-5ZM23 22h2v1h-2ZM16 23h1v1h-1ZM4 24h7v1h-7ZM17 24h4v1h-4ZM22 24h1v1h-1ZM24 24h1v1h-1Z';

export const serviceCode = `data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 29 29" shape-rendering="crispEdges"><path fill="#fff" d="M0 0h29v29H0z"/><path d="${modules}"/></svg>`,
)}`;
