import { combineReducers, createAction, type Reducer } from '@reduxjs/toolkit';
import { logout, restore, setSlice } from '#/services/session/appActions';
import { settingsOfDevice } from '#/services/session/preferences';
import { type SessionState, sessionSlices } from '#/services/session/session';
import type { AnySlice, StateOf } from '#/services/session/slice';
import { cashTransferSlice, clientReceiptSlice, storeReceiptSlice } from '#/trade/fund/moneyDrafts';
import { accountRechargeSlice, rechargeSlice, refundSlice, withdrawalSlice } from '#/trade/fund/requestDrafts';
import { goodsSearchSlice, myFavoriteSlice } from '#/trade/goods/search/goodsDrafts';
import {
  zorvaneCaptureImageSlice,
  zorvaneInfoConfirmSlice,
  zorvaneProductPriceSlice,
  zorvaneSelectGoodsSlice,
} from '#/trade/mall/mallDrafts';
import { outsidePickingSlice } from '#/trade/mall/outsideOrder/picking';
import { platformStoreSlice } from '#/trade/mall/outsideOrder/platformStore';
import { smsOrderSlice } from '#/trade/message/credit/smsOrder';
import { assembleSplitSlice } from '#/trade/production/assembly/assembleSplit';
import { materialBillSlice } from '#/trade/production/materialBill/materialBill';
import { branchProcessSlice } from '#/trade/production/receipt/branchProcess';
import { purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import { supplierPrepaySlice } from '#/trade/purchase/prepayment/supplierPrepay';
import { supplierPriceAdjustSlice } from '#/trade/purchase/priceAdjustment/priceAdjust';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt/receipt';
import { purchaseBackSlice } from '#/trade/purchase/return/purchaseReturn';
import { deliveryReceiptSlice, supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { branchReserveSlice } from '#/trade/requisition/branchReserve';
import { cartSlice } from '#/trade/requisition/cart';
import { inventoryAdjustSlice } from '#/trade/stock/adjustment/inventoryAdjust';
import { checkOrderSlice } from '#/trade/stock/count/checkOrder';
import { savedCountSlice } from '#/trade/stock/count/countDocument';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { inventoryTransferSlice } from '#/trade/stock/inventoryTransfer';
import { couponQuerySlice } from '#/trade/till/couponQuery';
import { posPriceAdjustmentSlice } from '#/trade/till/priceAdjustment/priceAdjustment';
import { posPriceTagSlice } from '#/trade/till/priceTag/priceTagDraft';
import { activitySlice, amountOfferSlice, quantityOfferSlice } from '#/trade/till/promotion/promotionDrafts';
import { internalApplySlice } from '#/trade/transfer/application/internalApply';
import { deliveryPriceSlice } from '#/trade/transfer/deliveryPrice';
import { branchReviewSlice, transferConfirmSlice } from '#/trade/transfer/in/transferConfirm';
import { storehouseReviewSlice, transferOutSlice } from '#/trade/transfer/out/transferOut';
import { basketReturnSlice } from '#/trade/warehouse/basketReturn/basketReturn';
import { bookingSlice, wholesalePriceSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { answerSlice } from '#/trade/wholesale/claim/answerDraft';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';

/** The unfinished documents. A new kind only needs an entry in this list. */
const draftSlices = [
  transferOutSlice,
  storehouseReviewSlice,
  transferConfirmSlice,
  branchReviewSlice,
  internalApplySlice,
  inventoryAdjustSlice,
  stockTakingSlice,
  savedCountSlice,
  checkOrderSlice,
  cartSlice,
  purchaseReceiveSlice,
  purchaseBackSlice,
  purchaseOrderSlice,
  supplierDeliverySlice,
  deliveryReceiptSlice,
  supplierPriceAdjustSlice,
  supplierPrepaySlice,
  storeReceiptSlice,
  clientReceiptSlice,
  cashTransferSlice,
  withdrawalSlice,
  accountRechargeSlice,
  rechargeSlice,
  refundSlice,
  goodsSearchSlice,
  myFavoriteSlice,
  smsOrderSlice,
  assembleSplitSlice,
  branchProcessSlice,
  basketReturnSlice,
  materialBillSlice,
  bookingSlice,
  wholesaleOutSlice,
  wholesaleBackSlice,
  claimSlice,
  answerSlice,
  activitySlice,
  amountOfferSlice,
  quantityOfferSlice,
  couponQuerySlice,
  posPriceAdjustmentSlice,
  posPriceTagSlice,
  zorvaneCaptureImageSlice,
  zorvaneSelectGoodsSlice,
  zorvaneProductPriceSlice,
  zorvaneInfoConfirmSlice,
  outsidePickingSlice,
  platformStoreSlice,
  // No screen makes these yet.
  branchReserveSlice,
  deliveryPriceSlice,
  inventoryTransferSlice,
  wholesalePriceSlice,
] as const;

export type RootState = SessionState & StateOf<typeof draftSlices>;

/** Drafts come first: `login` names their owner, and must not be stored before they are. */
export const slices: readonly AnySlice[] = [...draftSlices, ...sessionSlices];

/**
 * Removes the data of the last user when another one signs in. Only the sign-in and the settings of the device stay.
 */
export const forgetPerson = createAction('person/forget');

/** Returns the reducer for a list of slices. */
export function rootReducer(declared: readonly AnySlice[]): Reducer<RootState> {
  const reduceSlices = combineReducers(
    Object.fromEntries(declared.map(({ key, reducer }) => [key, reducer])),
  ) as unknown as Reducer<RootState>;
  const stamped = declared.filter((slice) => slice.stamped).map(({ key }) => key as keyof RootState);
  const initialStates = Object.fromEntries(declared.map(({ key, initialState }) => [key, initialState])) as RootState;

  return (state, action) => {
    if (state && restore.match(action)) return { ...state, ...action.payload };
    if (state && forgetPerson.match(action))
      return { ...initialStates, login: state.login, preferences: settingsOfDevice(state.preferences) };
    const next =
      state && setSlice.match(action)
        ? { ...state, [action.payload.key]: action.payload.state }
        : reduceSlices(state, action);
    // A reset doesn't count as an edit.
    if (!state || logout.match(action)) return next;
    const edited = stamped.filter((key) => next[key] !== state[key]);
    if (edited.length === 0) return next;
    const stamps = Object.fromEntries(edited.map((key) => [key, action.at as number]));
    return { ...next, _persistedAt: { ...next._persistedAt, ...stamps } };
  };
}
