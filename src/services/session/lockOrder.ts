import type { PayloadAction } from '@reduxjs/toolkit';
import { defineSlice } from '#/services/session/slice';

/** The user centre's names for the kinds of documents that can be locked. */
export type DocumentLockType =
  | '要货单'
  | '调出单'
  | '调入单'
  /** Transfers that are received together. */
  | '调拨收货'
  /** A transfer-in order that several people review. */
  | '复核单'
  | '收货单'
  | '退货单'
  | '采购订单'
  | '供应商直送单'
  | '供应商调价单'
  | '调整单'
  | '库存转仓单'
  | '盘点单'
  | '预盘单'
  | '复盘单'
  | '内部申请单'
  | '售后申请'
  | '批发订单'
  | '批发销售'
  | '批发退货单'
  | '批发价调整'
  /** Store price adjustments of companies on the older interface; the newer one says "RETAIL-商品调价". */
  | '调价单'
  | `RETAIL-${'商品调价' | '超量特价' | '促销特价' | '超额折扣' | '价签申请单'}`;

/** The documents of one kind that this device holds locked. */
interface HeldLocks {
  type: DocumentLockType;
  details: { id: string; lock: boolean }[];
}

/** The locks of this device by the kind of document. */
export type Locks = Map<DocumentLockType, HeldLocks>;

const initialState = { locks: new Map() as Locks };

export const lockOrderSlice = defineSlice({
  key: 'lockOrder',
  initialState,
  reducers: {
    setLocks: (_, { payload }: PayloadAction<Locks | [DocumentLockType, HeldLocks][]>) => ({ locks: new Map(payload) }),
    setLock: (
      { locks },
      { payload: { type, id, lock } }: PayloadAction<{ type: DocumentLockType; id: string; lock: boolean }>,
    ) => {
      if (!locks.has(type)) locks.set(type, { type, details: [] });
      const details = locks.get(type)?.details;
      const known = details?.find((one) => one.id === id);
      if (known) known.lock = lock;
      else details?.push({ id, lock });
    },
    deleteLock: ({ locks }, { payload }: PayloadAction<{ type: DocumentLockType; details: { id: string }[] }>) => {
      const held = locks.get(payload.type);
      if (!held) return;
      held.details = held.details.filter(({ id }) => !payload.details.some((released) => released.id === id));
      if (held.details.length === 0) locks.delete(payload.type);
    },
    clear: () => initialState,
  },
});

export const { setLocks, setLock, deleteLock, clear: clearLocks } = lockOrderSlice.actions;
