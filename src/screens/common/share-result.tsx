import { ProducedDocument, type ProducedParams } from '#/screens/common/ProducedDocument';
import { defineScreen } from '#/services/navigation/screenDefinition';

export type Params = ProducedParams;

export const StackScreen = defineScreen({
  name: 'common/share-result',
  component: ProducedDocument,
  options: { title: '' },
});
