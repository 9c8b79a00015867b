import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useAppInfo } from '#/components/hooks/useAppInfo';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { gradeGroups } from '#/screens/vio/goods-info/gradeGroups';
import { checkBarcode } from '#/services/goods/goodsInfoService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import type { GoodsDraft, GradeLine } from '#/trade/goods/record/goodsDraft';
import { gradeProblem, gradeRateProblem, newGrade } from '#/trade/goods/record/gradeLines';
import { proposeGradeCodes } from '#/trade/goods/record/proposeCodes';
import { useStandardGoods } from '#/trade/goods/standardGoods';
import { confirmDespite, objectionOf } from '#/trade/goods/takenBarcode';
import { useRegisterData } from '#/trade/goods/useRegisterData';

export interface Params {
  item: GoodsDraft;
  /** All grades of the goods. */
  value: GradeLine[];
  /** The index of the grade; absent for a new one. */
  index?: number;
  isNewGoods?: boolean;
  onChange?: (grades: GradeLine[]) => void;
}

/** Edits a grade. A new one gets a new code. */
function GradeScreen(screen: ScreenProps<Params>) {
  const { item, value, index } = screen.route.params;
  const begun = useLoad(
    async () => value[index ?? -1] ?? newGrade(item, value, await proposeGradeCodes(item, value)),
    [item, value, index],
  );
  return <Loaded from={begun}>{(line) => <GradeEditor {...screen} line={line} />}</Loaded>;
}

function GradeEditor({ navigation, route, line: begun }: ScreenProps<Params> & { line: GradeLine }) {
  const { item, value, index = value.length, onChange } = route.params;
  const session = useAppInfo(({ user, preferences }) => ({ user, preferences }));
  const [line, setLine, handBack] = useWorkingCopy(navigation, {
    value: begun,
    onChange: (edited) => onChange?.([...value.slice(0, index), edited, ...value.slice(index + 1)]),
  });
  const isByRate = isSupermarket(session.user);
  const others = value.filter((_, at) => at !== index);

  // A grade begins with the specification and the price of its goods, which the register may lack.
  const fillIn = useRegisterData(line, setLine, {
    read: ({ itemGradeName, itemGradeSpec, itemGradeRegularPrice }) => ({
      itemGradeName,
      itemGradeSpec,
      itemGradeRegularPrice,
    }),
  });
  const lookUp = useStandardGoods(({ itemBarcode: itemGradeBarcode, ...found }, asked) => {
    if (line.itemGradeBarcode !== asked) return;
    if (!line.itemGradeNum)
      fillIn({
        itemGradeName: found.itemName,
        itemGradeSpec: found.itemSpec,
        itemGradeRegularPrice: found.itemRegularPrice,
      });
    setLine((held) => ({ ...held, itemGradeBarcode }));
  });

  const store = async (objection: string | undefined) => {
    const title = $t({ defaultMessage: '保存明细' });
    const isSure = objection
      ? await confirmDespite(objection, title)
      : await confirm($t({ defaultMessage: '请确认是否保存明细?' }), { title });
    if (isSure) handBack();
  };
  const { run: askAndStore } = useRequest(
    () => objectionOf(checkBarcode({ itemNum: item.itemNum, itemBarcode: line.itemGradeBarcode ?? '' })),
    { onSuccess: store },
  );

  const submit = async () => {
    if (line.itemGradeDefault) return store(undefined);
    const problem = gradeProblem(line, { goods: item, others, isSupermarket: isByRate });
    if (problem) return Modal.error(problem);
    const { itemGradeBarcode: code } = line;
    const isShared = !!code && others.some((other) => other.itemGradeBarcode === code);
    const question = $t({ defaultMessage: '与分级明细中条码{code}重复，是否继续' }, { code: code ?? '' });
    if (isShared && !(await confirm(question))) return;
    const rateProblem = isByRate ? gradeRateProblem(line) : undefined;
    if (rateProblem) return Modal.error(rateProblem);
    await askAndStore();
  };

  return (
    <FormPage draft={line} onChange={setLine} groups={gradeGroups(line, { ...session, isByRate, onBarcode: lookUp })}>
      <ConfirmFooter disabled={!line.itemGradeName} onPress={() => void submit()} />
    </FormPage>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/goods-info/grade-item-edit',
  component: GradeScreen,
  options: { title: $t({ defaultMessage: '分级明细' }) },
});
