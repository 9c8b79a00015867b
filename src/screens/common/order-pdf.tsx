import { ProducedDocument } from '#/screens/common/ProducedDocument';
import { defineScreen } from '#/services/screenDefinition';

export const StackScreen = defineScreen({
  name: 'common/order-pdf',
  component: ProducedDocument,
  options: { title: '', gestureEnabled: false },
});
