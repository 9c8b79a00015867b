import { groupBy } from '#/services/platform/groupBy';
import {
  type DataBlockForm,
  type DataBlockValue,
  getDataBlockSummary,
  getItemDataBlockSummary,
} from '#/trade/report/dashboard/dataBlocks';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';

/** The request of a card. */
interface ValueQuery extends Omit<DataBlockForm, 'queryMonth' | 'refDataBlockKeys' | 'dataBlockKeys'> {
  dataBlockKey: number;
}

interface Ask {
  query: ValueQuery;
  /** Receives undefined if the reply doesn't have the figure. */
  answer: (value: DataBlockValue | undefined) => void;
  fail: (error: unknown) => void;
}

/** The time in milliseconds in which requests of cards are collected. */
const GATHERING = 50;

/** Returns a key that is equal for cards that can share a request. */
const groupOf = ({ query }: Ask): string => {
  const { dateFrom, dateTo, dateRange, branchNums, categoryCode = '', itemNum = '', dataBlockKey } = query;
  const { group } = dataBlockMap.get(dataBlockKey) ?? {};
  return [dateFrom, dateTo, dateRange, branchNums, categoryCode, itemNum, group].join('|');
};

async function askTogether(asks: readonly Ask[]): Promise<void> {
  const [first, ...others] = asks.map(({ query }) => query);
  const keys = [first!, ...others].map(({ dataBlockKey }) => dataBlockKey);
  const { dataBlockKey, ...base } = first!;
  try {
    const values =
      base.categoryCode || base.itemNum
        ? await getItemDataBlockSummary({ ...base, dataBlockKeys: keys.join(','), queryMonth: true })
        : await getDataBlockSummary({
            ...base,
            dataBlockKey,
            refDataBlockKeys: keys.slice(1).join(','),
            queryMonth: true,
          });
    for (const { query, answer } of asks) answer(values.find(({ id }) => id === query.dataBlockKey));
  } catch (error) {
    for (const { fail } of asks) fail(error);
  }
}

/** Collects the requests of all cards and sends a few shared ones. */
class Batch {
  private asks: Ask[] = [];
  private isBusy = false;

  /** Resolves to undefined if there is no figure. */
  get(query: ValueQuery): Promise<DataBlockValue | undefined> {
    return new Promise((answer, fail) => {
      this.asks.push({ query, answer, fail });
      if (!this.isBusy) this.begin();
    });
  }

  private begin(): void {
    this.isBusy = true;
    setTimeout(async () => {
      const taken = this.asks;
      this.asks = [];
      await Promise.all([...groupBy(taken, groupOf).values()].map(askTogether));
      if (this.asks.length) this.begin();
      else this.isBusy = false;
    }, GATHERING);
  }
}

export const Request = new Batch();
