import { product, round } from '#/services/numbers/round';

/** The content of a scale's frame. */
export type Reading = { kind: 'weight'; weight: number; unit: string } | { kind: 'overload' };

const WEIGHT = /^([+-]?(\d+\.?\d*|\.\d+))?$/;

/** The kilograms in other units, which a key on the scale chooses. */
const KILOGRAMS: Record<string, number> = { g: 0.001, lb: 0.45359237, oz: 0.028349523125 };

/** Returns the reading of a weight in kilograms, the unit of goods, or undefined if it is unreadable. */
function weighed(sign: string | undefined, text: string, unit: string): Reading | undefined {
  const digits = (sign === '-' ? '-' : '') + text.replaceAll(' ', '');
  if (!WEIGHT.test(digits)) return undefined;
  const weight = Number(digits);
  const kilograms = KILOGRAMS[unit.trim().toLowerCase()];
  return kilograms
    ? { kind: 'weight', weight: round(product(weight, kilograms), 4), unit: 'kg' }
    : { kind: 'weight', weight, unit };
}

/** Reads sixteen characters: "ST" for stable or "OL" for overload, a sign, the weight, the unit. */
function readStreamed(report: string): Reading | undefined {
  const frame = report.replace(/[\r\n]+$/, '').slice(-16);
  if (frame.includes('OL')) return { kind: 'overload' };
  return frame.includes('ST') ? weighed(frame[6], frame.slice(7, 14), frame.slice(14, 16)) : undefined;
}

/**
 * Reads fifteen characters, the answer to a request: a sign, the weight, the unit. A bit of the twelfth tells that the
 * weight is stable.
 */
function readPolled(report: string): Reading | undefined {
  const frame = report.slice(-15);
  return frame.charCodeAt(11) & 8 ? weighed(frame[1], frame.slice(2, 9), frame.slice(9, 11)) : undefined;
}

interface ScaleVendor {
  manufacturer: string;
  platform: ('android' | 'ios' | 'web')[];
  /** The models of the manufacturer. */
  name?: string[];
  /** The scale only sends its weight on request. */
  polled?: boolean;
  read: (report: string) => Reading | undefined;
}

export const scaleVendors: ScaleVendor[] = [
  {
    manufacturer: '智崎',
    platform: ['android', 'ios', 'web'],
    name: ['T15D(00000)', 'BLE003U', 'T300D-15(00000)'],
    polled: true,
    read: readPolled,
  },
  { manufacturer: '台衡', platform: ['android', 'web'], read: readStreamed },
  { manufacturer: '青松柏', platform: ['android', 'web'], read: readStreamed },
];
