import { combineReducers, createAction, type Reducer } from '@reduxjs/toolkit';
import { logout, restore, setSlice } from '#/services/session/appActions';
import { settingsOfDevice } from '#/services/session/preferences';
import { type SessionState, sessionSlices } from '#/services/session/session';
import type { AnySlice, StateOf } from '#/services/session/slice';
import { assembleSplitSlice } from '#/trade/assembleSplit/assembleSplit';
import { basketReturnSlice } from '#/trade/basketReturn/basketReturn';
import { branchProcessSlice } from '#/trade/branchProcess/branchProcess';
import { goodsSearchSlice, myFavoriteSlice } from '#/trade/goods/goodsDrafts';
import { internalApplySlice } from '#/trade/internalApply/internalApply';
import { inventoryAdjustSlice } from '#/trade/inventory/inventoryAdjust';
import { inventoryTransferSlice } from '#/trade/inventory/inventoryTransfer';
import {
  zorvaneCaptureImageSlice,
  zorvaneInfoConfirmSlice,
  zorvaneProductPriceSlice,
  zorvaneSelectGoodsSlice,
} from '#/trade/mall/mallDrafts';
import { materialBillSlice } from '#/trade/materialBill/materialBill';
import {
  couponQuerySlice,
  posExcessSpecialSlice,
  posPriceAdjustmentSlice,
  posPriceTagSlice,
  posPromoteActivitiesSlice,
} from '#/trade/pos/posDrafts';
import { supplierPriceAdjustSlice } from '#/trade/priceAdjust/priceAdjust';
import { deliveryPriceSlice } from '#/trade/process/processDrafts';
import { purchaseOrderSlice } from '#/trade/purchase/purchaseOrder';
import { purchaseReceiveSlice } from '#/trade/purchase/receipt';
import { purchaseBackSlice } from '#/trade/purchaseReturn/purchaseReturn';
import { branchReserveSlice } from '#/trade/request/branchReserve';
import { cartSlice } from '#/trade/request/cart';
import { checkOrderSlice } from '#/trade/stockTaking/checkOrder';
import { savedCountSlice } from '#/trade/stockTaking/countDocument';
import { stockTakingSlice } from '#/trade/stockTaking/stockTaking';
import { supplierDeliverySlice } from '#/trade/supplierDelivery/supplierDelivery';
import { supplierPrepaySlice } from '#/trade/supplierPrepay/supplierPrepay';
import { branchReviewSlice, transferConfirmSlice } from '#/trade/transferConfirm/transferConfirm';
import { storehouseReviewSlice, transferOutSlice } from '#/trade/transferOut/transferOut';
import { wholesalePriceSlice, wholesaleSlice } from '#/trade/wholesale/wholesaleDrafts';
import { wholesaleBackSlice } from '#/trade/wholesaleBack/wholesaleReturn';
import { answerSlice } from '#/trade/wholesaleInner/answerDraft';
import { wholesaleInnerSlice } from '#/trade/wholesaleInner/whsInnerOrder';
import { wholesaleOutSlice } from '#/trade/wholesaleOut/saleDraft';

/** The unfinished documents. A new kind of document is one more slice in this list, and nothing else. */
const draftSlices = [
  transferOutSlice,
  storehouseReviewSlice,
  transferConfirmSlice,
  branchReviewSlice,
  internalApplySlice,
  inventoryAdjustSlice,
  inventoryTransferSlice,
  stockTakingSlice,
  savedCountSlice,
  checkOrderSlice,
  cartSlice,
  branchReserveSlice,
  purchaseReceiveSlice,
  purchaseBackSlice,
  purchaseOrderSlice,
  supplierDeliverySlice,
  supplierPriceAdjustSlice,
  supplierPrepaySlice,
  goodsSearchSlice,
  myFavoriteSlice,
  assembleSplitSlice,
  branchProcessSlice,
  basketReturnSlice,
  materialBillSlice,
  deliveryPriceSlice,
  wholesaleSlice,
  wholesaleOutSlice,
  wholesaleBackSlice,
  wholesaleInnerSlice,
  answerSlice,
  wholesalePriceSlice,
  posPromoteActivitiesSlice,
  posExcessSpecialSlice,
  couponQuerySlice,
  posPriceAdjustmentSlice,
  posPriceTagSlice,
  zorvaneCaptureImageSlice,
  zorvaneSelectGoodsSlice,
  zorvaneProductPriceSlice,
  zorvaneInfoConfirmSlice,
] as const;

export type RootState = SessionState & StateOf<typeof draftSlices>;

/** Drafts come first: `login` names their owner, and must not be on the device before they are. */
export const slices: readonly AnySlice[] = [...draftSlices, ...sessionSlices];

/** Somebody else has signed in. Only the sign-in itself and the settings of the device stay. */
export const forgetPerson = createAction('person/forget');

/** Everything about the whole state follows from what the slices declare. */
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
    // A reset is no edit.
    if (!state || logout.match(action)) return next;
    const edited = stamped.filter((key) => next[key] !== state[key]);
    if (edited.length === 0) return next;
    const stamps = Object.fromEntries(edited.map((key) => [key, action.at as number]));
    return { ...next, _persistedAt: { ...next._persistedAt, ...stamps } };
  };
}
