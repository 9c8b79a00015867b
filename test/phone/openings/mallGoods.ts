import { openPoster } from '#/trade/mall/poster/poster';
import { library } from '#backoffice/areas/mallRecords';
import { createBackOffice } from '#backoffice/backOffice';
import { mallUser } from '#test/mallUser';
import type { Openings } from '#test/phone/openings/opening';

const ignore = () => {};
const poster = openPoster([
  { type: 'text', content: '新鲜' },
  { type: 'img', content: '[{"url":"https://shop.example/1.jpg"}]' },
  { type: 'label', content: '' },
]);

export const openings: Openings = {
  'zorvane/group-solitaire-v2/poster-setting': {
    params: { valueData: { poster }, onChange: ignore },
    state: mallUser(),
  },
  'zorvane/group-solitaire-v2/zorvane-media': { params: { onChange: ignore } },
  'zorvane/zorvane-fulldiscount-promotion/goods': { params: { value: [], onChange: ignore } },
  'zorvane/zorvane-fulldiscount-promotion/search': { params: { value: [], onChange: ignore } },
  'zorvane/zorvane-goods-manage2/detail': {
    params: { item: { id: library(createBackOffice().world)[0]!.id } },
    state: mallUser(),
  },
  'zorvane/zorvane-goods-manage2/groups': { params: { value: [], onChange: ignore } },
  'zorvane/zorvane-mix-product/detail': { params: { item: {} }, state: mallUser() },
};
