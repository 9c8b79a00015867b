import { FigureParts } from '#/screens/report/branch-operation-report/FigureParts';
import { cashFigures, type PartsParams } from '#/screens/report/branch-operation-report/operationFigures';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export type Params = PartsParams;

const Cash = (props: ScreenProps<Params>) => (
  <FigureParts {...props} report="mobileBusinessCash" figures={cashFigures()} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/branch-operation-report/cash',
  component: Cash,
  options: { title: $t({ defaultMessage: '现金累计' }) },
});
