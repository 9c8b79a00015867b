import { all, type BigNumber, create } from 'mathjs';

const math = create(all!, { number: 'BigNumber' });
const { evaluate: work, bignumber, isBigNumber } = math;

// Templates only calculate values. They must not define or run functions.
const refuse = (): never => {
  throw new Error('not allowed in a label');
};
const refused = ['import', 'createUnit', 'reviver', 'evaluate', 'parse', 'compile', 'parser', 'simplify', 'derivative'];
math.import(Object.fromEntries(refused.map((name) => [name, refuse])), { override: true });

/** Prices become decimal numbers; texts, flags and records stay unchanged. */
function decimal(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(decimal);
  return typeof value === 'number' ? bignumber(String(value)) : value;
}

function printed(value: unknown): string {
  const figure = isBigNumber(value) ? (value as BigNumber).toNumber() : value;
  if (typeof figure === 'function' || (typeof figure === 'number' && !Number.isFinite(figure)))
    throw new Error(`nothing to print: ${figure}`);
  return String(figure ?? '');
}

/** Calculates an expression of a label template from the goods' properties. Throws for an expression it can't read. */
export function evaluate(source: string, read: (name: string) => unknown): string {
  const scope = {
    get: (name: string) => decimal(read(name)),
    has: (name: string) => read(name) !== undefined,
    keys: () => [][Symbol.iterator](),
    set: () => {},
  };
  return printed(work(source, scope));
}
