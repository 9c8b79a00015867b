import { EditApps } from '#/screens/homepage/usual/EditApps';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const EditUsualReports = () => <EditApps list="usalReports" />;

export const StackScreen = defineScreen({
  name: 'homepage/edit-usal-reports',
  component: EditUsualReports,
  options: { title: $t({ defaultMessage: '常用数据设置' }) },
});
