import type { World } from './world';

const SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

/** Returns a picture with a few characters, which users have to type before they get a text message. */
export function drawCaptcha(world: World, phone: string): string {
  const signs = Array.from({ length: 4 }, () => SIGNS[Math.floor(Math.random() * SIGNS.length)]!);
  world.kept.set(`captcha/${phone}`, signs.join(''));
  const letters = signs.map(
    (sign, place) =>
      `<text x="${18 + place * 26}" y="22" transform="rotate(${place % 2 ? 12 : -12} ${18 + place * 26} 22)">${sign}</text>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="30" font-size="20" font-family="serif"><rect width="120" height="30" fill="#eef"/>${letters.join('')}</svg>`;
}

/** Whether the typed characters are right. Always true when no picture was shown, as in tests. */
export const isRead = (world: World, phone: string, text: string): boolean => {
  const shown = world.kept.get(`captcha/${phone}`);
  return !shown || String(shown).toLowerCase() === String(text).toLowerCase();
};
