import { area, checkBranch, finds, needs, takes, worksAt } from '../area';
import { taggedGoods } from '../branchPrices';
import type { Fields, StoredDocuments } from '../documents';
import { addKind } from '../kinds';
import { barsOf, modulesOf } from '../labels';
import { escaped } from '../paper';
import type { World } from '../world';

const NAME = 'priceTagRequest';

addKind(NAME, {
  series: 'JQ',
  states: { making: [1, 'CREATED'], audited: [2, 'AUDITED'], printed: [3, 'PRINTED'], void: [7, 'CANCELED'] },
  branches: ['branchNum'],
  trade: 'Transfer',
  header: ({ pick }) => {
    const branchNum = pick([11, 12]);
    return { branchNum, appliedBranchNums: [branchNum] };
  },
  line: () => ({ copies: 1 }),
  ends: ['printed', 'printed', 'void'],
});

const shown = (document: Fields, { branches }: World): Fields => ({
  priceTagRequestFid: document.orderFid,
  state: document.orderStateName,
  branch: { branchNum: document.branchNum },
  appliedBranches: branches
    .filter(({ branchNum }) => document.appliedBranchNums.includes(branchNum))
    .map(({ branchNum, branchName }) => ({ branchNum, branchName })),
  priceTagRequestCreateTime: document.orderCreateTime,
  priceTagRequestAuditTime: document.orderAuditTime,
  priceTagRequestDetails: document.details.map(({ itemNum, itemGradeNum, copies }: Fields) => ({
    posVariant: { itemNum, itemGradeNum, itemType: itemGradeNum ? 'GRADE' : 'STANDARD' },
    priceTagDetailCopies: copies,
  })),
});

/** Takes a step with price tag requests of the user's branches. */
const step = (take: (documents: StoredDocuments, id: string, person: string) => unknown) =>
  takes(['priceTagRequestFid', 'priceTagRequestFids'], ({ body, account }, world) => {
    const documents = world.documents(NAME);
    for (const id of body.priceTagRequestFids ?? [body.priceTagRequestFid]) {
      checkBranch(account, documents.read(id).branchNum);
      take(documents, id, account.name);
    }
    return null;
  });

/** Returns a price tag of 60 by 40 millimetres as an address that contains the picture. */
function drawn({
  itemName,
  itemSpec,
  itemUnit,
  itemBarcode = '',
  itemBranchSalePrice,
}: ReturnType<typeof taggedGoods>): string {
  const isEan = /^\d{13}$/.test(itemBarcode);
  const bars = barsOf(modulesOf(itemBarcode, isEan ? 'EAN13' : 'CODE128'), 4, 80);
  const text = (y: number, size: number, words: string) =>
    `<text x="20" y="${y}" font-size="${size}">${escaped(words)}</text>`;
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" width="600" height="400" viewBox="0 0 600 400"><rect width="600" height="400" fill="#fff"/>' +
    text(60, 44, itemName) +
    text(110, 30, `规格：${itemSpec}`) +
    text(220, 90, `￥${itemBranchSalePrice.toFixed(2)}/${itemUnit}`) +
    `<path transform="translate(20 270)" d="${bars}"/>${text(384, 28, itemBarcode)}</svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

/** Requests of branches for price tags, and tags as pictures. */
export const priceTags = area({
  prefix: '/vireon-retail/quorix.retail.business.',
  payload: 'result',
  snake: true,
  calls: {
    'POST pricetagrequest.page': needs(
      '价签打印查询',
      takes(
        [
          'pageNumber',
          'pageSize',
          'date',
          'dateTime',
          { orders: ['direction=DESC', 'property=price_tag_request_create_time'] },
          'appliedBranchNums',
          'priceTagRequestId',
        ],
        ({ body, account }, world) => {
          const { pageNumber, pageSize, appliedBranchNums, priceTagRequestId } = body;
          const [dateFrom, dateTo] = body.dateTime ?? body.date;
          const documents = world.documents(NAME);
          const rows = documents.find(
            { offset: (pageNumber - 1) * pageSize, limit: pageSize, dateFrom, dateTo },
            ({ orderFid, branchNum }) =>
              finds(priceTagRequestId, [orderFid]) &&
              (!appliedBranchNums.length || appliedBranchNums.includes(branchNum)) &&
              worksAt(account, branchNum),
          );
          // The list leaves out the goods.
          const listed = ({ orderFid }: Fields) => {
            const { priceTagRequestDetails, ...row } = shown(documents.read(orderFid), world);
            return row;
          };
          return { content: rows.map(listed) };
        },
      ),
    ),
    'GET pricetagrequest.read': takes(['priceTagRequestFid'], ({ query, account }, world) => {
      const document = world.documents(NAME).read(query.priceTagRequestFid!);
      checkBranch(account, document.branchNum);
      return shown(document, world);
    }),
    'POST pricetagrequest.save': takes(
      [
        'branchNum',
        'outBranchNum',
        'appliedBranchNums',
        { priceTagRequestDetails: ['priceTagDetailCopies', { posVariantNum: ['itemNum', 'itemGradeNum'] }] },
        'priceTagRequestReportId',
        'priceTagRequestMemo',
      ],
      ({ body, account }, world) => {
        checkBranch(account, body.branchNum);
        const { branchNum, appliedBranchNums, priceTagRequestMemo: orderMemo, priceTagRequestDetails } = body;
        const details = priceTagRequestDetails.map(({ posVariantNum, priceTagDetailCopies: copies }: Fields) => ({
          ...posVariantNum,
          copies,
        }));
        const request = { branchNum, appliedBranchNums, orderMemo, details };
        return world.documents(NAME).save(request, { creator: account.name }).orderFid;
      },
    ),
    'POST pricetagrequest.audit': step((documents, id, person) => documents.audit(id, person)),
    'POST pricetagrequest.print': step((documents, id) => documents.move(id, ['making', 'audited'], 'printed')),
    'POST pricetagrequest.cancel': step((documents, id) => documents.move(id, ['making', 'audited'], 'void')),
    'POST pricetag.print': takes(
      ['branchNum', 'reportId', 'systemBookCode', { posVariants: ['itemNum', 'itemGradeNum', 'printNums'] }],
      ({ body }, world) =>
        JSON.stringify(
          body.posVariants.flatMap(({ itemNum, itemGradeNum, printNums }: Fields) =>
            Array(printNums).fill(drawn(taggedGoods(world, body.branchNum, itemNum, itemGradeNum))),
          ),
        ),
    ),
  },
});
