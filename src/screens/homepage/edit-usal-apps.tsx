import { PressArea } from '#/components/button/PressArea';
import { usePublish } from '#/components/hooks/usePublish';
import { Text } from '#/components/text/Text';
import { EditApps } from '#/screens/homepage/usual/EditApps';
import { publishApps } from '#/screens/homepage/usual/frequentTiles';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { keepsShops } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';

function EditUsualApps() {
  const mayPublish = useSession(
    ({ user, unionUser }) => user.branchNum === HEAD_OFFICE && unionUser.type === 'ADMIN' && keepsShops(unionUser),
  );
  const publish = usePublish(publishApps);
  const action = mayPublish && (
    <PressArea onPress={publish}>
      <Text size="h3" color="primary">
        {$t({ defaultMessage: '上传' })}
      </Text>
    </PressArea>
  );
  return <EditApps list="usalApps" action={action} />;
}

export const StackScreen = defineScreen({
  name: 'homepage/edit-usal-apps',
  component: EditUsualApps,
  options: { title: $t({ defaultMessage: '常用设置' }) },
});
