import { act, screen } from '@testing-library/react';
import { setBasicData } from '#/services/session/basicData';
import { renderApp } from '#test/renderApp';

test('names the user by name and the end of the phone number, as text and nothing else, and only when switched on', async () => {
  const unionUser = { name: `张三"'><b>`, phone: '13800005678' };
  const { store, container } = await renderApp('homepage/index', { state: { unionUser } });
  const sheet = () => container.ownerDocument.querySelector<HTMLElement>('[style*="svg"]');
  expect(sheet()).toBeNull();
  act(() => void store.dispatch(setBasicData({ enableWaterMark: true })));
  const tile = decodeURIComponent(sheet()!.style.backgroundImage);
  expect(tile.match(/张三&quot;'&gt;&lt;b&gt;5678/g)).toHaveLength(2);
  expect(screen.queryByText(/5678/)).toBeNull();
});
