import { getAccessTokenExpires } from '#/services/session/login';

test.each([
  // The claims hold a name in UTF-8 and need the characters that addresses allow.
  [`h.${Buffer.from('{"name":"李雷~~??>>","exp":1700000000}').toString('base64url')}.s`, 1_700_000_000_000],
  [`h.${btoa('{}')}.s`, 0],
  ['opaque', 0],
  ['', 0],
])('reads when %s ends', (token, expected) => {
  expect(getAccessTokenExpires(token)).toBe(expected);
});
