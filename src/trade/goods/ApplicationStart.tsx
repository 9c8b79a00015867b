import { useState } from 'react';
import { InputItem } from '#/components/input/InputItem';
import { PickItem } from '#/components/picker/PickItem';
import { HeaderForm } from '#/documents/HeaderForm';
import { $t } from '#/services/text/intl';

interface Props<Goods> {
  pickSimilar: (name: string) => Promise<Goods | undefined>;
  nameOf: (similar: Goods) => string;
  /** Receives the trimmed name. */
  onStart: (name: string, similar?: Goods) => void;
  disabled?: boolean;
}

/** The first screen of an application for new goods. The user types a name and can choose similar goods. */
export function ApplicationStart<Goods>({ pickSimilar, nameOf, onStart, disabled = false }: Props<Goods>) {
  const [name, setName] = useState('');
  const [similar, setSimilar] = useState<Goods>();
  return (
    <HeaderForm
      isComplete={!disabled}
      action={$t({ defaultMessage: '编辑申请新品档案' })}
      onStart={() => onStart(name.trim(), similar)}
    >
      <InputItem
        title={$t({ defaultMessage: '商品名称' })}
        placeholder={$t({ defaultMessage: '输入商品名称' })}
        value={name}
        maxLength={50}
        onChangeText={setName}
      />
      <PickItem
        title={$t({ defaultMessage: '相似商品' })}
        extra={similar && nameOf(similar)}
        pick={() => pickSimilar(name)}
        onChange={(picked) => setSimilar(() => picked)}
      />
    </HeaderForm>
  );
}
