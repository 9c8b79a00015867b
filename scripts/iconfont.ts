/** Makes `assets/fonts/iconfont.ttf` from the drawings in `assets/icons`: `npm run iconfont`. */
import { readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import svg2ttf from 'svg2ttf';
import { codePoint, type GlyphName, glyphs } from '../src/components/text/glyphs';

type Command = number[];

interface Path {
  stroke(style: { width: number; join: unknown; cap: unknown }): Path;
  op(other: Path, operation: unknown): boolean;
  transform(...matrix: number[]): Path;
  simplify(): boolean;
  toCmds(): Command[];
  toSVGString(): string;
}

interface PathKit {
  NewPath(): Path;
  FromSVGString(path: string): Path;
  FromCmds(commands: Command[]): Path;
  PathOp: { UNION: unknown; DIFFERENCE: unknown };
  StrokeJoin: { ROUND: unknown };
  StrokeCap: { ROUND: unknown };
}

const require = createRequire(__filename);
const load: (options: object) => Promise<PathKit> = require('pathkit-wasm');

const GRID = 24;
const EM = 1024;
const DESCENT = 128;
const STROKE = 1.8;

const attribute = (tag: string, name: string) => tag.match(new RegExp(` ${name}="([^"]*)"`))?.[1];

/** Returns one outline without overlaps. A white path cuts out the area below it. */
function outline(kit: PathKit, svg: string): Path {
  const drawing = kit.NewPath();
  for (const [tag] of svg.matchAll(/<path[^>]*>/g)) {
    const path = kit.FromSVGString(attribute(tag, 'd') ?? '');
    const operation = attribute(tag, 'stroke') === '#fff' ? kit.PathOp.DIFFERENCE : kit.PathOp.UNION;
    if (attribute(tag, 'fill')) drawing.op(path, operation);
    if (attribute(tag, 'stroke') !== 'none') {
      const line = path.stroke({ width: STROKE, join: kit.StrokeJoin.ROUND, cap: kit.StrokeCap.ROUND });
      line.simplify();
      drawing.op(line, operation);
    }
  }
  return drawing;
}

/** Turns the contours of holes against those around them, as fonts fill areas by direction. */
function wind(kit: PathKit, path: Path): Path {
  const contours: Command[][] = [];
  // After writing and reading, every curve is quadratic or cubic.
  for (const command of kit.FromSVGString(path.toSVGString()).toCmds()) {
    if (command[0] === 0) contours.push([]);
    contours.at(-1)?.push(command);
  }
  const polygons = contours.map(corners);
  const turned = contours.map((contour, index) => {
    const start = polygons[index]?.[0] ?? [0, 0];
    const depth = polygons.filter((other, at) => at !== index && contains(other, start)).length;
    return area(polygons[index] ?? []) > 0 === (depth % 2 === 0) ? contour : reversed(contour);
  });
  return kit.FromCmds(turned.flat());
}

type Point = [number, number];

const endOf = (command: Command): Point => [command.at(-2) ?? 0, command.at(-1) ?? 0];

/** Returns the corners of a contour, precise enough to find its direction and the contours inside. */
function corners(contour: Command[]): Point[] {
  const points: Point[] = [];
  for (const command of contour) {
    if (command.length < 3) continue;
    if (command[0] === 2) {
      const [x0, y0] = points.at(-1) ?? [0, 0];
      const [, x1 = 0, y1 = 0, x2 = 0, y2 = 0] = command;
      for (const t of [0.25, 0.5, 0.75]) {
        const u = 1 - t;
        points.push([u * u * x0 + 2 * u * t * x1 + t * t * x2, u * u * y0 + 2 * u * t * y1 + t * t * y2]);
      }
    }
    points.push(endOf(command));
  }
  return points;
}

const edges = (polygon: Point[]) =>
  polygon.map((point, index) => [point, polygon[(index + 1) % polygon.length] ?? point] as const);

const area = (polygon: Point[]) => edges(polygon).reduce((sum, [[x1, y1], [x2, y2]]) => sum + x1 * y2 - x2 * y1, 0);

const contains = (polygon: Point[], [x, y]: Point) =>
  edges(polygon).filter(([[x1, y1], [x2, y2]]) => y1 > y !== y2 > y && x < ((x2 - x1) * (y - y1)) / (y2 - y1) + x1)
    .length %
    2 ===
  1;

function reversed(contour: Command[]): Command[] {
  const drawn = contour.filter((command) => command.length > 2);
  const back: Command[] = [[0, ...endOf(drawn.at(-1) ?? [])]];
  for (let index = drawn.length - 1; index > 0; index--) {
    const command = drawn[index] ?? [];
    const controls: Command = [];
    for (let at = command.length - 4; at >= 1; at -= 2) controls.push(command[at] ?? 0, command[at + 1] ?? 0);
    back.push([command[0] ?? 1, ...controls, ...endOf(drawn[index - 1] ?? [])]);
  }
  return [...back, [5]];
}

async function main() {
  const kit = await load({ wasmBinary: readFileSync(require.resolve('pathkit-wasm/bin/pathkit.wasm')) });
  const scale = EM / GRID;
  const glyph = (name: GlyphName) => {
    const drawing = outline(kit, readFileSync(`assets/icons/${name}.svg`, 'utf8'));
    const path = wind(kit, drawing.transform(scale, 0, 0, 0, -scale, EM - DESCENT, 0, 0, 1));
    return `<glyph glyph-name="${name}" unicode="&#${codePoint(name)};" d="${path.toSVGString()}"/>`;
  };
  const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="iconfont" horiz-adv-x="${EM}">
<font-face font-family="iconfont" units-per-em="${EM}" ascent="${EM - DESCENT}" descent="-${DESCENT}"/>
<missing-glyph/>${glyphs.map(glyph).join('\n')}</font></defs></svg>`;
  // A fixed time, so that unchanged drawings result in the same file.
  writeFileSync('assets/fonts/iconfont.ttf', svg2ttf(font, { ts: 0 }).buffer);
}

main();
