import AsyncStorage from '@react-native-async-storage/async-storage';
import { useRef } from 'react';
import { ScrollView } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { CollapseCard } from '#/components/page/CollapseCard';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { InfoCard } from '#/documents/InfoCard';
import { getFullItemDetail } from '#/services/goods/goodsInfoService';
import { BRANCH_SALE_PRICES } from '#/services/goods/goodsLookups';
import { getGradeItem } from '#/services/goods/goodsService';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { readStored } from '#/services/platform/readStored';
import { factsOf, SECTIONS, type Section, sectionTitles } from '#/trade/till/priceTag/goodsSections';

/** The key under which the device stores the open sections, as pairs of name and state. */
const STORE_KEY = 'goods_detail_storage';

async function readOpenSections(): Promise<Map<Section, boolean>> {
  const open = new Map<Section, boolean>(SECTIONS.map((section) => [section, true]));
  const stored = (await readStored<[Section, boolean][]>(STORE_KEY)) ?? [];
  for (const [section, isOpen] of stored) if (open.has(section)) open.set(section, isOpen === true);
  return open;
}

interface Props {
  itemNum: number;
  itemGradeNum?: number;
  branchNum: number;
  centerBranchNum?: number;
}

async function readDetail({ itemNum, itemGradeNum, branchNum, centerBranchNum }: Props) {
  const ofBranch = {
    queryBranchSalePrice: true,
    queryTransferPrice: true,
    queryFindItemGrade: true,
    centerBranchNum,
  };
  const isStore = branchNum !== HEAD_OFFICE;
  const [open, item, grades] = await Promise.all([
    readOpenSections(),
    getFullItemDetail(
      { branchNum, itemNumString: String(itemNum), ...(isStore && ofBranch) },
      isStore ? [...BRANCH_SALE_PRICES, 'itemBranchTransferPrice'] : [],
    ),
    itemGradeNum ? getGradeItem(itemNum, branchNum) : [],
  ]);
  const grade = grades.find((each) => each.itemGradeNum === itemGradeNum);
  return item && { open, item, grade };
}

/** Shows the data of a product in sections. The device remembers which ones are open. */
export function GoodsDetail({ itemNum, itemGradeNum, branchNum, centerBranchNum }: Props) {
  const found = useLoad(
    () => readDetail({ itemNum, itemGradeNum, branchNum, centerBranchNum }),
    [itemNum, itemGradeNum, branchNum, centerBranchNum],
  );
  const changed = useRef(new Map<Section, boolean>());
  const titles = sectionTitles();
  const keep = (open: Map<Section, boolean>, section: Section, isOpen: boolean) => {
    changed.current.set(section, isOpen);
    AsyncStorage.setItem(STORE_KEY, JSON.stringify([...open, ...changed.current])).catch(console.warn);
  };
  return (
    <Loaded from={found} empty={<NoData type="goods" />}>
      {({ open, item, grade }) => (
        <ScrollView>
          {SECTIONS.map((section) => {
            const facts = factsOf(section, item, grade);
            return (
              facts.length > 0 && (
                <CollapseCard
                  key={section}
                  title={titles[section]}
                  defaultActive={open.get(section)}
                  onChange={(isOpen) => keep(open, section, isOpen)}
                >
                  <InfoCard facts={facts} />
                </CollapseCard>
              )
            );
          })}
        </ScrollView>
      )}
    </Loaded>
  );
}
