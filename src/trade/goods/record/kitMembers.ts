import type { GoodsRecord, KitMember } from '#/services/goods/records';

/** Types of goods that consist of members. */
export const KIT_TYPES = [4, 6, 8];
/** The type whose members can be weighed at the sale. */
export const COMBINED_GOODS = 4;

/** Adds a member at the top. Existing members and the kit itself aren't added. */
export const withMember = (members: KitMember[], goods: GoodsRecord, kitNum: number | undefined): KitMember[] =>
  goods.itemNum === kitNum || members.some(({ kitItemNum }) => kitItemNum === goods.itemNum)
    ? members
    : [{ itemNum: 0, kitItemNum: goods.itemNum, posItem: goods, posItemKitAmount: 1 }, ...members];

/** Changes the amount of a member. With 0 the member is removed. */
export const withAmount = (members: KitMember[], member: KitMember, posItemKitAmount: number): KitMember[] =>
  posItemKitAmount > 0
    ? members.map((each) => (each === member ? { ...each, posItemKitAmount } : each))
    : members.filter((each) => each !== member);
