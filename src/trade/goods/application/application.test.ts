import {
  applicationOf,
  appliedGoodsRecord,
  draftOfApplication,
  type NewGoodsApplication,
  openDealings,
} from '#/trade/goods/application/application';

const application: NewGoodsApplication = {
  applyPositemFid: '',
  applyPositemCreator: '小林',
  applyPositemCreateTime: '',
  branchNum: 11,
  branchName: '人民路店',
  state: { stateCode: 1, stateName: '制单' },
  posItemV2DTO: {
    itemName: '香梨',
    itemTransferGross: 0.2,
    posItemKits: [{ itemNum: 0, kitItemNum: 4, posItemKitAmount: 2 }],
    requestTemplates: [{ requestTemplateNum: 5, branchItemName: '日配' }],
    storeItemSupplier: { grossRate: 0.9, supplierDTO: { supplierNum: 101, supplierName: '果园' } },
  },
};

test('markups and rates are percentages only while they are edited, however often an application is saved', () => {
  const draft = draftOfApplication(application, [], 'itemCostPrice');
  expect(draft).toMatchObject({ itemTransferGross: 20, grossRate: 90, supplier: { supplierNum: 101 } });
  const saved = applicationOf(application, draft, true);
  expect(saved).toMatchObject({
    applyPositemFid: undefined,
    supplierNum: 101,
    posItemV2DTO: {
      itemTransferGross: 0.2,
      posItemKits: [{ itemNum: 0, kitItemNum: 4, posItemKitAmount: 2 }],
      requestTemplateNums: [5],
      storeItemSupplier: { grossRate: 0.9 },
    },
  });
  expect(draftOfApplication(saved, [], 'itemCostPrice')).toMatchObject({ itemTransferGross: 20, grossRate: 90 });
  expect(saved.posItemV2DTO).not.toHaveProperty('images');
  expect(applicationOf(application, draft, false).posItemV2DTO.storeItemSupplier).toBeUndefined();
});

test('an application says where the goods are sold, and names all their barcodes when it is read', () => {
  const draft = draftOfApplication(application, [], 'itemCostPrice');
  const itemBars = [{ itemBarCode: '691' }];
  const saved = applicationOf(application, { ...draft, itemBars, itemScopes: ['OFFLINE', 'ONLINE'] }, false);
  expect(saved.posItemV2DTO.itemScope).toBe('OFFLINE,ONLINE');
  // The first barcode is that of the goods themselves.
  expect(appliedGoodsRecord(saved, []).itemBars).toEqual([{ itemBarCode: '' }, ...itemBars]);
});

test('what an application says of the supplier is neither taken for the goods nor kept for another supplier', () => {
  const storeItemSupplier = {
    itemNum: 7,
    storeItemSupplierMin: 5,
    supplierAgreements: [{ supplierAgreementNo: 'HT1' }],
  };
  const opened = draftOfApplication(
    { ...application, posItemV2DTO: { itemName: '香梨', storeItemSupplier } },
    [],
    'itemCostPrice',
  );
  expect(opened).toMatchObject({ itemNum: 0, storeItemSupplierMin: 5 });
  const typed = { ...opened, storeItemSupplierMin: 9, storeItemSupplierCost: 3, grossRate: 90 };
  expect({ ...typed, ...openDealings(opened) }).toMatchObject({
    storeItemSupplierMin: 5,
    storeItemSupplierCost: undefined,
    grossRate: 0,
    supplierAgreements: [],
  });
});
