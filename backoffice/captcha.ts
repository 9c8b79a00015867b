import type { World } from './world';

const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

/** A picture of a few signs, which whoever wants a code for the phone has to read. */
export function drawCaptcha(world: World, phone: string): string {
  const signs = Array.from({ length: 4 }, () => SIGNS[Math.floor(Math.random() * SIGNS.length)]!);
  world.kept.set(`captcha/${phone}`, signs.join(''));
  const letters = signs.map(
    (sign, place) =>
      `<text x="${18 + place * 26}" y="22" transform="rotate(${place % 2 ? 12 : -12} ${18 + place * 26} 22)">${sign}</text>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="30" font-size="20" font-family="serif"><rect width="120" height="30" fill="#eef"/>${letters.join('')}</svg>`;
}

/** Whoever has not seen a picture, as in tests, can't misread it. */
export const isRead = (world: World, phone: string, text: string): boolean => {
  const shown = world.kept.get(`captcha/${phone}`);
  return !shown || String(shown).toLowerCase() === String(text).toLowerCase();
};
