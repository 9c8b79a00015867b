import dayjs from 'dayjs';
import { useState } from 'react';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { ListView } from '#/components/list/ListView';
import { Footer } from '#/components/page/Footer';
import { Page } from '#/components/page/Page';
import { Tabs } from '#/components/page/Tabs';
import { NewLotDialog } from '#/screens/common/NewLotDialog';
import { everyStorehouse, type StorehouseRecord } from '#/services/branch/branches';
import { getLotList } from '#/services/goods/goodsService';
import { type NewLot, newLotNumber } from '#/services/goods/newLotNumber';
import type { StockLot } from '#/services/goods/records';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface Params {
  itemNum: number;
  branchNum?: number;
  storehouseNum?: number;
  noNewLot?: boolean;
  onChange: (lot: StockLot | NewLot) => void;
}

const TIME = 'YYYY-MM-DD HH:mm:ss';

function SelectLot({ navigation, route }: ScreenProps<Params>) {
  const { itemNum, branchNum, storehouseNum, noNewLot = false, onChange } = route.params;
  const [proposed, setProposed] = useState<{ lotNumber: string; lotProducingDate: string }>();

  const choose = (lot: StockLot | NewLot) => {
    onChange(lot);
    closeScreen(navigation, route);
  };
  const propose = () => {
    const now = new Date();
    const { lotNumberAutoRule } = getSession().setting;
    setProposed({ lotNumber: newLotNumber(now, lotNumberAutoRule), lotProducingDate: dayjs(now).format(TIME) });
  };

  const lots = { itemNum, branchNum };
  const storehouses = useLoad(async () => (branchNum ? everyStorehouse(branchNum) : []), [branchNum]).data;
  const nameWithStock = ({ lotNumber, lotUseAmount }: StockLot) =>
    lotUseAmount === 0 ? $t({ defaultMessage: '{lotNumber}(无库存)' }, { lotNumber }) : lotNumber;

  return (
    <Page>
      <Tabs
        tabs={[
          { key: 'stock', title: $t({ defaultMessage: '有库存批次' }) },
          { key: 'latest', title: $t({ defaultMessage: '最近10个批次' }) },
        ]}
      >
        <Lots
          fetch={() => getLotList({ ...lots, storehouseNum, limit: 1000, filterZero: true })}
          nameOf={({ lotNumber }) => lotNumber}
          storehouses={storehouses}
          onChoose={choose}
        />
        <Lots
          fetch={() => getLotList({ ...lots, limit: 10, filterZero: false })}
          nameOf={nameWithStock}
          storehouses={storehouses}
          onChoose={choose}
        />
      </Tabs>
      {!noNewLot && (
        <Footer>
          <ButtonGroup actions={[{ text: $t({ defaultMessage: '新批次' }), type: 'primary', onPress: propose }]} />
        </Footer>
      )}
      {proposed && (
        <NewLotDialog
          lot={proposed}
          onConfirm={(lot) => choose({ ...lot, lotAmount: 0, itemNum })}
          onClosed={() => setProposed(undefined)}
        />
      )}
    </Page>
  );
}

interface LotsProps {
  fetch: () => Promise<StockLot[]>;
  nameOf: (lot: StockLot) => string;
  /** One lot may lie in several storehouses. */
  storehouses: StorehouseRecord[] | undefined;
  onChoose: (lot: StockLot) => void;
}

const Lots = ({ fetch, nameOf, storehouses, onChoose }: LotsProps) => (
  <ListView
    preFetch
    limit={10_000}
    fetch={fetch}
    keyExtractor={({ lotNumber, storehouseNum }) => `${lotNumber}${storehouseNum}`}
    extraData={storehouses}
    renderItem={({ item }) => (
      <ListItem
        title={nameOf(item)}
        extra={storehouses?.find(({ storehouseNum }) => storehouseNum === item.storehouseNum)?.storehouseName}
        onPress={() => onChoose(item)}
      />
    )}
  />
);

export const StackScreen = defineScreen({
  name: 'common/select-lot',
  component: SelectLot,
  options: { title: $t({ defaultMessage: '选择批次' }) },
});
