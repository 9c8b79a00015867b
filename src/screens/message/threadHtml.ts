import { bottom_border_color, dark_color, grey_color } from '#/components/theme/themeTokens';
import { escapeHtml } from '#/components/web/richTextPage';
import { $t } from '#/services/text/intl';
import type { MessageBoard } from '#/trade/message/messages';

const STYLE = `<style>
.message:first-of-type .message-header{padding-top:0}
.message+.message{border-top:1px solid ${bottom_border_color}}
.message-header{display:flex;align-items:baseline;justify-content:space-between;gap:12px;padding:12px 0;border-bottom:1px dashed ${bottom_border_color};color:${grey_color};font-size:13px}
.message-header time{flex-shrink:0}
.message-body{padding:14px 0 18px;color:${dark_color};font-size:15px;line-height:1.6}
.message-body>:first-child{margin-top:0}
.message-body>:last-child{margin-bottom:0}
.message-body table{overflow-wrap:normal}
.message-pictures{display:grid;gap:8px;padding-bottom:18px}
</style>`;

/** The addresses of the pictures sent with messages, by the message's id. */
export type SentPictures = Record<string, string[]>;

const gallery = (addresses: string[] = []): string =>
  addresses.length > 0
    ? `<div class="message-pictures">${addresses.map((address) => `<img src="${escapeHtml(address)}">`).join('')}</div>`
    : '';

const block = (
  { messageBoardId, messageBoardSender, messageBoardCreateTime, messageBoardContent }: MessageBoard,
  pictures: SentPictures,
): string =>
  `<section class="message">
<header class="message-header"><span>${$t({ defaultMessage: '回复人：' })}${escapeHtml(messageBoardSender)}</span><time>${escapeHtml(messageBoardCreateTime)}</time></header>
<div class="message-body">${messageBoardContent}</div>
${gallery(pictures[messageBoardId])}</section>`;

/** Returns a thread as one HTML text, in the given order. */
export const threadHtml = (mails: readonly MessageBoard[], pictures: SentPictures = {}): string =>
  STYLE + mails.map((mail) => block(mail, pictures)).join('\n');
