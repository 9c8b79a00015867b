import { priceProblem } from '#/services/documents/priceProblem';
import { may, type Right } from '#/services/rights/may';
import { $t } from '#/services/text/intl';

interface Priced {
  itemName: string;
  itemPrice?: number;
}

/** Stops a document with a price that is missing or below 0. Users who may not see prices neither get nor send them. */
export const pricesFit =
  <Doc, Line extends object = Priced>(
    right: Right | ((doc: Doc) => Right),
    linesOf: (doc: Doc) => readonly Line[],
    priceOf: (line: Line) => number | undefined = (line) => (line as Priced).itemPrice,
  ): ((doc: Doc) => string | true) =>
  (doc) => {
    if (!may(typeof right === 'function' ? right(doc) : right)) return true;
    for (const line of linesOf(doc)) {
      const problem = priceProblem(priceOf(line));
      if (problem)
        return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName: (line as Priced).itemName, problem });
    }
    return true;
  };
