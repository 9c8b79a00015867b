import { uuid } from '#/services/platform/uuid';

it('never gives the same name twice', () => {
  expect(new Set(Array.from({ length: 100 }, uuid)).size).toBe(100);
});
