import { NewName } from '#/components/input/NewName';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { addTemplate } from '#/trade/goods/search/myFavoriteService';

const NewTemplate = (screen: ScreenProps) => (
  <NewName
    {...screen}
    placeholder={$t({ defaultMessage: '输入筛选模板名称' })}
    maxLength={50}
    missing={$t({ defaultMessage: '请输入模板名称' })}
    save={(itemFlagName) => addTemplate({ itemFlagName, branchNum: getSession().user.branchNum, itemNums: [] })}
  />
);

export const StackScreen = defineScreen({
  name: 'vio/my-favorite/add',
  component: NewTemplate,
  options: { title: $t({ defaultMessage: '筛选模板' }) },
});
