/**
 * Returns the goods' number in the code of a label with several fields, such as "L7,1024,3". Names have commas, too:
 * "可乐,2L".
 */
export function labelledGoods(code: string): number | undefined {
  const number = Number(code.split(',')[1] || Number.NaN);
  return Number.isNaN(number) ? undefined : number;
}
