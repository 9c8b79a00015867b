import Big from 'big.js';
import { round } from '#/services/numbers/round';

/** What an expression works with: numbers, texts, flags, and lists of them. */
export type Value = number | string | boolean | Value[];
export type Scope = (name: string) => Value | undefined;

const number = (value: Value): number => {
  const found = typeof value === 'string' && value.trim() === '' ? Number.NaN : Number(value);
  if (Array.isArray(value) || !Number.isFinite(found)) throw new Error(`not a number: ${value}`);
  return found;
};
const numbers = (values: Value[]): number[] => values.flat(9).map((value) => number(value as Value));
const decimal =
  (work: (a: Big, b: Big) => Big) =>
  (a: Value, b: Value): Value =>
    work(new Big(number(a)), new Big(number(b))).toNumber();

const add = decimal((a, b) => a.plus(b));
const total = (values: Value[]): number => numbers(values).reduce<number>((sum, each) => add(sum, each) as number, 0);

const FUNCTIONS: Record<string, (...args: Value[]) => Value> = {
  abs: (value) => Math.abs(number(value!)),
  floor: (value) => Math.floor(number(value!)),
  ceil: (value) => Math.ceil(number(value!)),
  round: (value, digits = 0) => round(number(value!), number(digits)),
  fixed: (value, digits = 2) => round(number(value!), number(digits)).toFixed(number(digits)),
  min: (...values) => Math.min(...numbers(values)),
  max: (...values) => Math.max(...numbers(values)),
  sum: (...values) => total(values),
  mean: (...values) => total(values) / numbers(values).length,
  count: (...values) => values.flat(9).length,
  concat: (...values) => values.flat(9).join(''),
  join: (list, separator = ',') => [list].flat().join(String(separator)),
};

type Binary = (a: Value, b: Value) => Value;
/** From the loosest to the tightest. */
const OPERATORS: Record<string, Binary>[] = [
  { '||': (a, b) => (a ? a : b), or: (a, b) => (a ? a : b) },
  { '&&': (a, b) => (a ? b : a), and: (a, b) => (a ? b : a) },
  { '==': (a, b) => String(a) === String(b), '!=': (a, b) => String(a) !== String(b) },
  {
    '<=': (a, b) => number(a) <= number(b),
    '>=': (a, b) => number(a) >= number(b),
    '<': (a, b) => number(a) < number(b),
    '>': (a, b) => number(a) > number(b),
  },
  {
    '+': (a, b) => (typeof a === 'number' && typeof b === 'number' ? add(a, b) : String(a) + String(b)),
    '-': decimal((a, b) => a.minus(b)),
  },
  { '*': decimal((a, b) => a.times(b)), '/': decimal((a, b) => a.div(b)), '%': decimal((a, b) => a.mod(b)) },
];

const TOKEN =
  /\s*(?:(\d+(?:\.\d+)?)|"([^"]*)"|'([^']*)'|([A-Za-z_$\u4e00-\u9fff][\w$.\u4e00-\u9fff]*)|(\|\||&&|[=!<>]=|[-+*/%<>()!?:,[\]]))/y;

interface Token {
  kind: 'number' | 'text' | 'name' | 'sign';
  text: string;
}

function tokens(source: string): Token[] {
  const found: Token[] = [];
  TOKEN.lastIndex = 0;
  while (source.slice(TOKEN.lastIndex).trim()) {
    const at = TOKEN.lastIndex;
    const match = TOKEN.exec(source);
    if (!match) throw new Error(`unreadable from "${source.slice(at)}"`);
    const [, digits, double, single, name, sign] = match;
    if (digits !== undefined) found.push({ kind: 'number', text: digits });
    else if (name !== undefined) found.push({ kind: 'name', text: name });
    else if (sign !== undefined) found.push({ kind: 'sign', text: sign });
    else found.push({ kind: 'text', text: double ?? single ?? '' });
  }
  return found;
}

/**
 * Works out an expression of a label template: arithmetic in decimals, comparisons, `a ? b : c`, texts, lists and
 * the functions above, over the variables of the scope and nothing else. Fails on anything it can't read.
 */
export function evaluate(source: string, scope: Scope): Value {
  const list = tokens(source);
  let at = 0;
  const peek = () => list[at]?.text;
  const isSign = (text: string) => list[at]?.kind !== 'text' && peek() === text;
  const take = (text: string) => {
    if (!isSign(text)) throw new Error(`expected "${text}"`);
    at++;
  };

  function choice(): Value {
    const condition = binary(0);
    if (!isSign('?')) return condition;
    take('?');
    const yes = choice();
    take(':');
    const no = choice();
    return condition ? yes : no;
  }

  function binary(level: number): Value {
    const operators = OPERATORS[level];
    if (!operators) return unary();
    let left = binary(level + 1);
    while (list[at] && list[at]!.kind !== 'text' && Object.hasOwn(operators, peek()!)) {
      const work = operators[list[at++]!.text]!;
      left = work(left, binary(level + 1));
    }
    return left;
  }

  function unary(): Value {
    if (isSign('-')) {
      at++;
      return -number(unary());
    }
    if (isSign('!')) {
      at++;
      return !unary();
    }
    return single();
  }

  function listUntil(end: string): Value[] {
    const values: Value[] = [];
    while (!isSign(end)) {
      values.push(choice());
      if (!isSign(end)) take(',');
    }
    take(end);
    return values;
  }

  function single(): Value {
    const token = list[at++];
    if (!token) throw new Error('ends too early');
    if (token.kind === 'number') return Number(token.text);
    if (token.kind === 'text') return token.text;
    if (token.text === '(') {
      const inner = choice();
      take(')');
      return inner;
    }
    if (token.text === '[') return listUntil(']');
    if (token.kind !== 'name') throw new Error(`unexpected "${token.text}"`);
    if (isSign('(') && Object.hasOwn(FUNCTIONS, token.text)) {
      at++;
      return FUNCTIONS[token.text]!(...listUntil(')'));
    }
    const value = scope(token.text);
    if (value === undefined) throw new Error(`unknown: ${token.text}`);
    return value ?? '';
  }

  const result = choice();
  if (at < list.length) throw new Error(`unexpected "${peek()}"`);
  return result;
}
