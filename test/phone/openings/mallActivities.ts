import { mallUser } from '#test/mallUser';
import type { Openings } from '#test/phone/openings/opening';

const state = mallUser();

export const openings: Openings = {
  'zorvane/zorvane-bale-promotion/detail': { params: { id: 101 }, state },
  'zorvane/zorvane-bale-promotion/orders': { state },
};
