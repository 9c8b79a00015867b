import { PAGE } from './area';

/** The fields by which goods can be queried, at every service. */
export const GOODS_QUERY = [
  ...[...PAGE, 'findItemSize', 'findRequestOnLoadQty', 'queryABCReport', 'queryBranchLabel', 'queryRequestOnlineQty'],
  ...['queryTodaySaleQty', 'filterKitItemNum', 'queryByWmsBoxCode', 'queryInverytoryAmountZero', 'queryLabelItemSort'],
  ...['queryMonthNoRequestItem', 'queryTransferPolicyItem', 'queryOrderQty', 'itemManufactureFlag', 'barCode'],
  ...['branchNum', 'categoryCode', 'centerBranchNum', 'checkOrderMissionFid', 'checkWmsBarCode', 'clientFid'],
  ...['clientRequestTimeFoodId', 'defaultSupplier', 'extract', 'filterBranchItemPriceAdj'],
  ...['filterDepartmentRequesTime', 'filterInverytoryAmountZero', 'filterDirectItemType', 'filterItemPriceTagFlag'],
  ...['filterItemTypeQuery', 'filterItemTypes', 'filterNoAllowReturn', 'filterNoStock', 'filterRequestNoStock'],
  ...['filterSaleFlag', 'filterSleep', 'filterStockCease', 'filterType', 'filterTypeFilterSleepItem', 'findGradeItem'],
  ...['findItemGrade', 'findPosItemKit', 'findWeedOut', 'ignoreItemTypes', 'itemBrand', 'itemCategoryCodes'],
  ...['itemDepartment', 'itemDepartments', 'itemEliminativeFlag'],
  { itemFinds: ['itemBarcode', 'itemName'] },
  ...['itemLabelNums', 'itemMethod', 'itemNumString', 'itemStates', 'itemWholesaleFlag', 'lastEditTime'],
  ...['lastPriceType', 'loginBranchNum', 'managementTemplateNums', 'maxPrice', 'minPrice', 'operateBranchNum'],
  ...['orderType', 'purchaseUsual', 'queryAfloatQty', 'queryAll', 'queryAppItemLabel', 'queryBoundGood'],
  ...['queryBranchSalePrice', 'queryCategoryParam', 'queryCenterInventory', 'queryCount', 'queryFatherItem'],
  ...['queryFields', 'queryFindItemGrade', 'queryGradeItem', 'queryInventory', 'queryItemHasMatrix'],
  ...['queryItemImage', 'queryItemLabel', 'queryKit', 'queryLatestInPrice', 'queryNew', 'queryOnlyNew'],
  ...['queryPolicyPrice', 'queryPurchasePrice', 'queryRecentOrder', 'queryRegularPrice', 'queryRecommend'],
  ...['queryRecommendPage', 'queryRequestAdd', 'queryRequestLimit', 'queryRequestTemplate', 'querySaleCommission'],
  ...['querySaleDay', 'querySaleFlag', 'querySource', 'querySupplierNum', 'queryOrderTime', 'queryTotalInventory'],
  ...['queryTransferOutInventory', 'queryTransferPrice', 'queryWholesaleParameter', 'queryWholesalePrice'],
  ...['requestBatchId', 'requestOrderType', 'saleQtyDay', 'sortField', 'sortType', 'storehouseNum'],
  ...['supplierAgreementNo', 'supplierNum', 'taskType', 'wholesaleNoFilterStock'],
] as const;
