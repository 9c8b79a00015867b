import { optionReader } from '#/components/ChoicePage';
import { Modal } from '#/components/Modal';
import { MultiSelect } from '#/components/MultiSelect';
import { $t } from '#/services/intl';
import { defineScreen, type ScreenProps } from '#/services/screenDefinition';
import { setItem } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { toDoTypes } from '#/services/sharedEnums';

/** As many as the home page has room for. */
const MOST = 3;

/** Which documents the home page counts that wait for the user. */
function ToDoList({ navigation }: ScreenProps) {
  const options = [...toDoTypes()].map(([value, { label }]) => ({ label, value }));
  const { toDoList } = getSession().preferences;
  return (
    <MultiSelect
      {...optionReader}
      data={options}
      value={options.filter(({ value }) => toDoList.includes(value))}
      placeholder={$t({ defaultMessage: '输入待办事项名称' })}
      onChange={(chosen) => {
        if (chosen.length > MOST) return Modal.error($t({ defaultMessage: '最多展示三个待办事项' }));
        dispatch(setItem({ toDoList: chosen.map(({ value }) => value as string) }));
        navigation.goBack();
      }}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/edit-to-do-list',
  component: ToDoList,
  options: { title: $t({ defaultMessage: '添加待办事项' }) },
});
