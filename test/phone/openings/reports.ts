import type { Openings } from '#test/phone/openings/opening';

export const openings: Openings = {
  'report/business-report/detail': { params: { group: 'date', sort: 'orderCount' } },
};
