import type { Area } from './area';
import { afterSales } from './areas/afterSales';
import { applyGoods } from './areas/applyGoods';
import { appointments } from './areas/appointments';
import { assembleSplit } from './areas/assembleSplit';
import { basketStatistics } from './areas/basketStatistics';
import { branchMoney } from './areas/branchMoney';
import { businessCollections } from './areas/businessCollections';
import { center } from './areas/center';
import { chain, transferPrints } from './areas/chain';
import { choices } from './areas/choices';
import { branchesOfCompany } from './areas/companyBranches';
import { companyGoods } from './areas/companyGoods';
import { dashboards } from './areas/dashboards';
import { dealer } from './areas/dealer';
import { fundAreas } from './areas/funds/fundAreas';
import { goodsBasics } from './areas/goods';
import { goodsArchive } from './areas/goodsArchive';
import { goodsQueries } from './areas/goodsQueries';
import { groupBuying } from './areas/groupBuying';
import { expirations, homeCards, homeFigures } from './areas/homepage';
import { images } from './areas/images';
import { adjustmentReasons, inventory } from './areas/inventory';
import { itemAttributes } from './areas/itemAttributes';
import { locks } from './areas/locks';
import { logistics } from './areas/logistics';
import { mallBasics } from './areas/mall';
import { mallActivities } from './areas/mallActivities';
import { mallAnalysis } from './areas/mallAnalysis';
import { mallGoods } from './areas/mallGoods';
import { mallLive } from './areas/mallLive';
import { mallMedia, objectStorage } from './areas/mallMedia';
import { mallOrders } from './areas/mallOrders';
import { mallPriceOrders } from './areas/mallPriceOrders';
import { mallRefunds } from './areas/mallRefunds';
import { mallShops } from './areas/mallShops';
import { mapServices } from './areas/map';
import { materialBills } from './areas/materialBills';
import { members } from './areas/members/members';
import { messages } from './areas/messages';
import { newCards } from './areas/newCards';
import { newGoodsApplications, operatorLocks } from './areas/newGoodsApplications';
import { operations } from './areas/operations';
import { outsideGoods } from './areas/outsideGoods';
import { outsideOrders } from './areas/outsideOrders';
import { identityPeople, people } from './areas/people';
import { plainReports, stockByDay } from './areas/plainReports';
import { centerBills, posOrders } from './areas/posOrders';
import { priceAdjustments } from './areas/priceAdjustments';
import { priceTags } from './areas/priceTags';
import { printing } from './areas/printing';
import { processing, productionReceipts } from './areas/processing';
import { goodsRules, production } from './areas/production';
import { promotionBarcodes } from './areas/promotionBarcodes';
import { promotions } from './areas/promotions';
import { purchaseReturns } from './areas/purchaseReturns';
import { purchasePrints, purchasing } from './areas/purchasing';
import { recognition } from './areas/recognition';
import { report } from './areas/report';
import { requestBasics, requests } from './areas/requests';
import { salesInventory } from './areas/salesInventory';
import { shifts, takings } from './areas/shifts';
import { externalApps, identityServer, serviceDesk, tokens, userCenter } from './areas/signIn';
import { stockCarry } from './areas/stockCarry';
import { stockCounts } from './areas/stockTaking';
import { suppliers } from './areas/suppliers';
import { arrivals } from './areas/supplyReports';
import { tableReports } from './areas/tableReports';
import { tillUsers } from './areas/tillAccounts';
import { tillPrices } from './areas/tillPrices';
import { tillPromotions } from './areas/tillPromotions';
import { tills } from './areas/tills';
import { subMerchants, userApplications } from './areas/userApplications';
import { warehouse } from './areas/warehouse';
import { wholesale } from './areas/wholesale';
import { wholesaleReturns } from './areas/wholesaleReturns';
import { wholesaleSales } from './areas/wholesaleSales';

/** One module for each service. A new call is a line in its table. */
export const areas: Area[] = [
  serviceDesk,
  externalApps,
  ...tokens,
  userCenter,
  identityServer,
  center,
  goodsBasics,
  goodsArchive,
  companyGoods,
  applyGoods,
  newGoodsApplications,
  operatorLocks,
  goodsQueries,
  inventory,
  adjustmentReasons,
  stockCounts,
  stockCarry,
  processing,
  productionReceipts,
  production,
  goodsRules,
  materialBills,
  assembleSplit,
  chain,
  purchasePrints,
  transferPrints,
  priceAdjustments,
  purchasing,
  purchaseReturns,
  suppliers,
  requests,
  requestBasics,
  messages,
  images,
  ...printing,
  ...tills,
  tillUsers,
  mapServices,
  ...tillPrices,
  ...tillPromotions,
  promotionBarcodes,
  ...warehouse,
  ...logistics,
  appointments,
  basketStatistics,
  ...locks,
  wholesale,
  dealer,
  wholesaleReturns,
  wholesaleSales,
  afterSales,
  ...fundAreas,
  mallBasics,
  mallActivities,
  groupBuying,
  mallGoods,
  mallLive,
  mallMedia,
  objectStorage,
  mallOrders,
  mallAnalysis,
  mallRefunds,
  mallPriceOrders,
  mallShops,
  outsideOrders,
  outsideGoods,
  ...choices,
  report,
  tableReports,
  arrivals,
  salesInventory,
  recognition,
  operations,
  businessCollections,
  branchMoney,
  plainReports,
  stockByDay,
  ...newCards,
  members,
  promotions,
  priceTags,
  ...shifts,
  takings,
  itemAttributes,
  posOrders,
  centerBills,
  dashboards,
  homeFigures,
  homeCards,
  expirations,
  people,
  branchesOfCompany,
  userApplications,
  subMerchants,
  identityPeople,
];
