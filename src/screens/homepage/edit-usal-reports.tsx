import { EditApps } from '#/screens/homepage/usual/EditApps';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

const EditUsualReports = () => <EditApps list="usalReports" />;

export const StackScreen = defineScreen({
  name: 'homepage/edit-usal-reports',
  component: EditUsualReports,
  options: { title: $t({ defaultMessage: '常用数据设置' }) },
});
