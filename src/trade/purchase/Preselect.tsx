import { useState } from 'react';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { PickItem } from '#/components/picker/PickItem';
import { pickAgreement, pickBranch, pickSupplier } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { Icon } from '#/components/text/Icon';
import { font_size_h1, primary_color } from '#/components/theme/themeTokens';
import { HeaderForm } from '#/documents/HeaderForm';
import { mayReplace, type Unfinished } from '#/documents/unfinished';
import { useStorehouses } from '#/documents/useStorehouses';
import type { StorehouseRecord } from '#/services/branch/branches';
import { openBranches } from '#/services/branch/receivingBranches';
import type { Supplier } from '#/services/partners/partners';
import { isSupermarket } from '#/services/session/productLine';
import { useSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import type { Supplied, SupplierTerms } from '#/trade/purchase/order/purchaseOrder';

type Branch = Pick<BranchFields, 'branchNum' | 'branchName'>;

/** The user's choices for a new document. */
export interface PreselectResult extends Supplied, SupplierTerms {
  branchNum: number;
  branchName: string;
  /** The user wants to read the goods from a photo. */
  isOcr?: true;
}

interface Props<State> {
  /** The user's preferred storehouse at their own branch. */
  defaultStorehouseNum?: number;
  onConfirm: (result: PreselectResult) => void;
  showOcr?: boolean;
  unfinished: Unfinished<State>;
}

const isNoGarage = ({ enableGarage }: StorehouseRecord): boolean => !enableGarage;

/** The first screen of orders, receipts and returns, where the user chooses branch, storehouse and supplier. */
export function Preselect<State>({ defaultStorehouseNum, onConfirm, showOcr = false, unfinished }: Props<State>) {
  const user = useSession((state) => state.user);
  const needsContract = useSession((state) => state.setting.noAgreementNoItemNoOrderUpdate) && isSupermarket(user);
  const [branch, setBranch] = useState<Branch | undefined>(() =>
    user.branchs.find(({ branchNum }) => branchNum === user.branchNum),
  );
  const [supplier, setSupplier] = useState<Supplier>();
  const [contract, setContract] = useState<string>();
  const preferred = branch?.branchNum === user.branchNum ? defaultStorehouseNum : undefined;
  const storehouses = useStorehouses(branch?.branchNum, preferred, isNoGarage);
  const storehouse = storehouses.chosen;

  const changeSupplier = (chosen: Supplier | undefined) => {
    setSupplier(chosen);
    setContract(undefined);
  };
  const changeBranch = (chosen: Branch) => {
    setBranch(chosen);
    changeSupplier(undefined);
  };
  const pickContract = async () => {
    if (branch && supplier) {
      const value = contract ? { supplierAgreementNo: contract } : undefined;
      return pickAgreement({ value, branchNum: branch.branchNum, supplierNum: supplier.supplierNum });
    }
    Modal.error($t({ defaultMessage: '请先选择门店和供应商' }));
  };

  /** The first missing choice, in the order of the rows. */
  const missing =
    (!branch && $t({ defaultMessage: '请选择门店' })) ||
    (!supplier && $t({ defaultMessage: '请选择供应商' })) ||
    (needsContract && !contract && $t({ defaultMessage: '请选择合同' })) ||
    (!storehouse && $t({ defaultMessage: '请选择仓库' }));
  const confirm = (extra?: Pick<PreselectResult, 'isOcr'>) => {
    if (missing) return Modal.error(missing);
    if (!branch || !supplier || !storehouse) return;
    onConfirm({
      branchNum: branch.branchNum,
      branchName: branch.branchName,
      storehouseNum: storehouse.storehouseNum,
      storehouseName: storehouse.storehouseName,
      supplierNum: supplier.supplierNum,
      supplierName: supplier.supplierName,
      supplierAgreementNo: contract ?? '',
      supplierMethod: supplier.supplierMethod,
      supplierMinOrderMoney: supplier.supplierMinOrderMoney ?? 0,
      supplierMinMoneyType: supplier.supplierMinMoneyType,
      ...extra,
    });
  };

  const confirmOcr = async () => {
    if (missing || (await mayReplace(unfinished))) confirm({ isOcr: true });
  };

  return (
    <HeaderForm isComplete={!missing} onStart={() => confirm()} unfinished={unfinished}>
      {showOcr && (
        <ListItem
          title={$t({ defaultMessage: 'OCR识别' })}
          extra={<Icon name="camera" size={font_size_h1} color={primary_color} />}
          onPress={() => void confirmOcr()}
        />
      )}
      {user.branchRdc && (
        <PickItem
          title={$t({ defaultMessage: '门店' })}
          extra={branch?.branchName}
          pick={() => pickBranch<Branch>({ fetch: async (keywords) => openBranches(keywords) })}
          onChange={changeBranch}
        />
      )}
      <PickItem
        title={$t({ defaultMessage: '供应商' })}
        extra={supplier?.supplierName}
        pick={() => pickSupplier({ queryPool: true, branchNum: branch?.branchNum ?? user.branchNum })}
        onChange={changeSupplier}
      />
      {isSupermarket(user) && (
        <PickItem
          title={$t({ defaultMessage: '合同' })}
          required={needsContract}
          extra={contract}
          pick={pickContract}
          onChange={({ supplierAgreementNo }) => setContract(supplierAgreementNo)}
        />
      )}
      <SelectStorehouses title={$t({ defaultMessage: '仓库' })} {...storehouses.picker} />
    </HeaderForm>
  );
}
