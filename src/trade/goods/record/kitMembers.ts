import type { GoodsRecord, KitMember } from '#/services/goods/records';

/** Goods that can be sold as a whole and are kept as their members. */
export const KIT_TYPES = [4, 6, 8];
/** Members of these are weighed when they are sold. */
export const COMBINED_GOODS = 4;

/** A new member comes first. Goods that are members already, and the kit itself, change nothing. */
export const withMember = (members: KitMember[], goods: GoodsRecord, kitNum: number | undefined): KitMember[] =>
  goods.itemNum === kitNum || members.some(({ kitItemNum }) => kitItemNum === goods.itemNum)
    ? members
    : [{ itemNum: 0, kitItemNum: goods.itemNum, posItem: goods, posItemKitAmount: 1 }, ...members];

/** Without an amount a member is gone. */
export const withAmount = (members: KitMember[], member: KitMember, posItemKitAmount: number): KitMember[] =>
  posItemKitAmount > 0
    ? members.map((each) => (each === member ? { ...each, posItemKitAmount } : each))
    : members.filter((each) => each !== member);
