import { useState } from 'react';
import { picked } from '#/components/form/formRows';
import { NewRecord } from '#/components/form/NewRecord';
import { pickParentCategory } from '#/components/picker/pickers';
import { afterLook, isListed } from '#/documents/takeOnce';
import { getAllCategories, type NewCategoryForm, saveCategory } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasIllegalChars } from '#/trade/goods/illegalChars';

const makeCategory = afterLook({
  name: 'itemCategory',
  call: saveCategory,
  look: isListed(() => getAllCategories(), 'categoryCode', 'categoryName'),
});

async function save(draft: NewCategoryForm): Promise<void> {
  if (hasIllegalChars(draft.categoryCode)) throw new Error($t({ defaultMessage: '类别代码包含非法字符' }));
  await makeCategory(draft);
}

function NewCategory(screen: ScreenProps) {
  const [draft, setDraft] = useState<NewCategoryForm>({ categoryCode: '', categoryName: '', categoryParentName: '' });
  const { categoryCode, categoryName, categoryParentCode, categoryParentName } = draft;
  return (
    <NewRecord
      {...screen}
      draft={draft}
      setDraft={setDraft}
      isComplete={!!categoryCode && !!categoryName.trim()}
      save={() => save(draft)}
      rows={[
        {
          type: 'text',
          title: $t({ defaultMessage: '类别代码' }),
          placeholder: $t({ defaultMessage: '输入代码' }),
          maxLength: 20,
          field: 'categoryCode',
          follow: (_, text) => ({ categoryCode: text.replace(/\s/g, '') }),
        },
        {
          type: 'text',
          title: $t({ defaultMessage: '类别名称' }),
          placeholder: $t({ defaultMessage: '输入名称' }),
          maxLength: 50,
          field: 'categoryName',
        },
        {
          type: 'choice',
          title: $t({ defaultMessage: '父类' }),
          text: categoryParentName,
          open: () =>
            picked(pickParentCategory({ value: categoryParentCode }), (_, { value, label }) => ({
              categoryParentCode: value,
              categoryParentName: label,
            })),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/goods-info/category',
  component: NewCategory,
  options: { title: $t({ defaultMessage: '新增类别' }) },
});
