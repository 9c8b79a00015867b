/** Makes the short tones in `assets/sounds`: `npm run sounds`. */
import { mkdirSync, writeFileSync } from 'node:fs';

const RATE = 16_000;

/** The notes of a tone, each with a pitch in hertz and a length in milliseconds; 0 is a pause. */
const tones: Record<string, [hertz: number, milliseconds: number][]> = {
  'scan-success': [[1760, 90]],
  'scan-error': [
    [330, 160],
    [0, 60],
    [330, 220],
  ],
  'scan-error-wtn': [
    [440, 120],
    [330, 120],
    [220, 240],
  ],
  'new-order': [
    [784, 160],
    [988, 160],
    [1175, 320],
  ],
  'refund-order': [
    [988, 160],
    [784, 320],
  ],
  'exception-order': [
    [523, 140],
    [0, 60],
    [523, 140],
    [0, 60],
    [523, 280],
  ],
};

/** Returns the samples of the notes. Each fades in and out, so that it doesn't click. */
function samples(notes: [number, number][]): number[] {
  return notes.flatMap(([hertz, milliseconds]) => {
    const length = Math.round((milliseconds / 1000) * RATE);
    return Array.from({ length }, (_, i) => {
      const fade = Math.min(1, i / 80, (length - i) / 400);
      return Math.round(Math.sin((2 * Math.PI * hertz * i) / RATE) * 0.6 * fade * 32_767);
    });
  });
}

function wave(notes: [number, number][]): Buffer {
  const sound = samples(notes);
  const header = Buffer.alloc(44);
  header.write('RIFF', 0);
  header.writeUInt32LE(36 + sound.length * 2, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(RATE, 24);
  header.writeUInt32LE(RATE * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36);
  header.writeUInt32LE(sound.length * 2, 40);
  return Buffer.concat([header, Buffer.from(Int16Array.from(sound).buffer)]);
}

mkdirSync('assets/sounds', { recursive: true });
for (const [name, notes] of Object.entries(tones)) writeFileSync(`assets/sounds/${name}.wav`, wave(notes));
