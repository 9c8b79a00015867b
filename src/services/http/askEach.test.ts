import { askEach } from '#/services/http/askEach';

test('a hundred questions are asked a few at a time, and answered in their order', async () => {
  let open = 0;
  let most = 0;
  const places = Array.from({ length: 100 }, (_, place) => place);
  const answers = await askEach(places, async (place) => {
    open += 1;
    most = Math.max(most, open);
    await new Promise((resolve) => setTimeout(resolve, place % 3));
    open -= 1;
    return place;
  });
  expect(answers).toEqual(places);
  expect(most).toBeLessThan(10);
});
