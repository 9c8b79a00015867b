import { documentKind } from '../documentKind';
import { CENTRE } from '../seed/documents';

documentKind('purchase', {
  series: 'PO',
  branches: ['branchNum'],
  trade: 'Purchase',
  header: ({ between }) => ({ branchNum: CENTRE, storehouseNum: 21, supplierNum: between(101, 108) }),
});

documentKind('receive', {
  series: 'PI',
  branches: ['branchNum'],
  trade: 'Purchase',
  header: ({ between }) => ({ branchNum: CENTRE, storehouseNum: 21, supplierNum: between(101, 108) }),
});
