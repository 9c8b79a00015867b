import { createHash } from 'node:crypto';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { RichTextView } from '#/components/web/RichTextView';
import { escapeHtml, freePictures, keepInPlace, TAP_SCRIPT_HASH, tapScript } from '#/components/web/richTextPage';

test.each([
  ['<img width="640" height="480" src="a">', '<img src="a">'],
  [`<IMG src="a" width = ' 640 ' alt="x">`, '<IMG src="a" alt="x">'],
  ['<img width="50%"><img height="3em">', '<img width="50%"><img height="3em">'],
  ['<td width="640"><img data-width="5">', '<td width="640"><img data-width="5">'],
])('%s lets its picture grow', (html, freed) => {
  expect(freePictures(html)).toBe(freed);
});

test.each([
  ['<META http-equiv="refresh" content="0;url=//a">', '<x-meta http-equiv="refresh" content="0;url=//a">'],
  ['<meta/http-equiv=refresh>', '<x-meta/http-equiv=refresh>'],
  ['<a href="/b?target=1" TARGET = "_self">', '<a href="/b?target=1" data-target = "_self">'],
  ['<a title="c"target=_self>', '<a title="c"data-target=_self>'],
  ['<metal> meta target', '<metal> meta target'],
])('%s stays in its page', (html, kept) => {
  expect(keepInPlace(html)).toBe(kept);
});

test('plain text stays text', () => {
  expect(escapeHtml('<b a="1">\'&')).toBe('&#60;b a=&#34;1&#34;&#62;&#39;&#38;');
});

const page = () => screen.getByTitle<HTMLIFrameElement>('内容');

test('no script of the text runs, and none reaches the app', () => {
  const { rerender } = render(<RichTextView html="<script>alert(1)</script>" />);
  expect(page().getAttribute('sandbox')).not.toMatch(/allow-scripts|allow-same-origin/);
  expect(page().srcdoc).toContain("script-src 'none'");
  rerender(<RichTextView html="" showImage />);
  expect(page().getAttribute('sandbox')).not.toContain('allow-same-origin');
  expect(page().srcdoc).toContain(`script-src '${TAP_SCRIPT_HASH}'`);
  expect(TAP_SCRIPT_HASH).toBe(`sha256-${createHash('sha256').update(tapScript).digest('base64')}`);
});

test('a tapped picture opens all pictures, and a tap closes them', async () => {
  render(
    <>
      <RichTextView html="" showImage />
      <OverlayHost />
    </>,
  );
  const tell = (source: Window | null) =>
    act(() => void window.dispatchEvent(new MessageEvent('message', { data: '1\nhttps://a\nhttps://b', source })));
  tell(window);
  expect(screen.queryByRole('dialog')).toBeNull();
  tell(page().contentWindow);
  expect(await screen.findByText('2/2')).toBeTruthy();
  fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});
