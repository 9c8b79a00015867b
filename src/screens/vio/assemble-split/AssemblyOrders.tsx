import { useNavigation, useRoute } from '@react-navigation/native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { TabBar } from '#/components/page/TabBar';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { WhenOpen } from '#/documents/openDocument';
import { opens, savedAs, showDone } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { AssemblyActions } from '#/screens/vio/assemble-split/AssemblyActions';
import { KitCard, PartCard } from '#/screens/vio/assemble-split/AssemblyParts';
import { shownTotals } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { assembleSplitSlice } from '#/trade/production/assembly/assembleSplit';
import {
  type Assembly,
  assemblyKind,
  assemblyOpening,
  useAssembly,
  useAssemblyOrders,
  useIsAssembleSplitEditable,
} from '#/trade/production/assembly/assembleSplitDocument';
import { ASSEMBLE_AUDIT } from '#/trade/production/assembly/assembleSplitService';

export interface Params {
  /** The opened order; undefined for the new ones. */
  doc: string | undefined;
  /** The index of the shown order among the new ones. */
  index?: number;
}

/** Returns the order that the screen and its header show. */
function useCurrent(assembly: Assembly) {
  const orders = useAssemblyOrders(assembly);
  const { index = 0 } = (useRoute().params ?? {}) as Params;
  return { orders, index, order: orders[index] };
}

/** Shows a saved order of kits, or one of the new ones at a time. */
export function AssemblyOrders() {
  const assembly = useAssembly();
  const { orders, index, order } = useCurrent(assembly);
  const { setParams } = useNavigation<
    { setParams: (params: Partial<Params>) => void } & ReturnType<typeof useNavigation>
  >();
  const isEditable = useIsAssembleSplitEditable(order);
  const mayAudit = useMay(ASSEMBLE_AUDIT);
  const submit = useDocumentSubmit(assemblyKind, assembly, (saved) =>
    showDone('vio/assemble-split/orders', {
      document: savedAs(
        assembly,
        saved,
        opens(
          (orderFid) => assemblyOpening({ orderFid }),
          (doc) => navigate('vio/assemble-split/order', { doc }),
        ),
      ),
      clear: saved.clear,
    }),
  );
  // After the save there are no new orders.
  if (!order) return null;
  const isPending = order.orderState === 1;
  const disabled = orders.some(({ details }) => !details.length);

  return (
    <KeepChanges document={assembly}>
      <DocumentScreen
        lines={order.details}
        extraData={order}
        keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
        renderLine={(line) => <PartCard assembly={assembly} order={order} index={index} line={line} />}
        head={<KitCard assembly={assembly} order={order} index={index} />}
        bar={
          orders.length > 1 && (
            <TabBar
              scrollable
              tabs={orders.map(({ itemName }) => ({ title: itemName }))}
              activeTab={index}
              onChange={(_, chosen) => setParams({ index: chosen })}
            />
          )
        }
        footer={
          <ActionFooter
            {...shownTotals(order.details, true)}
            actions={
              isPending
                ? saveAndAudit(submit, { maySave: isEditable, mayAudit, disabled })
                : [{ text: $t({ defaultMessage: '已完成' }), type: 'primary', disabled: true, onPress: () => {} }]
            }
          />
        }
      />
    </KeepChanges>
  );
}

function Actions({ assembly }: { assembly: Assembly }) {
  const { index, order } = useCurrent(assembly);
  return order && <AssemblyActions assembly={assembly} order={order} index={index} />;
}

export const AssemblyHeader = () => (
  <WhenOpen slice={assembleSplitSlice}>{(assembly) => <Actions assembly={assembly} />}</WhenOpen>
);
