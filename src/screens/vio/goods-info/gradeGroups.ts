import type { FormGroup } from '#/components/form/formRows';
import { may } from '#/services/rights/may';
import type { SessionState } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { GradeLine } from '#/trade/goods/record/goodsDraft';
import { gradeNames } from '#/trade/goods/record/gradeLines';

interface Context extends Pick<SessionState, 'preferences'> {
  /** Grades are distinguished by their rate, not by their level. */
  isByRate: boolean;
  onBarcode: (code: string) => void;
}

/** Returns the form of one grade. The default grade takes its data from the product, except for its prices. */
export function gradeGroups(line: GradeLine, { preferences, isByRate, onBarcode }: Context): FormGroup<GradeLine>[] {
  const locked = !!line.itemGradeDefault && isByRate;
  // These are also the prices of the product.
  const pricesLocked = locked && !may('商品档案零售价编辑');
  const { level2Price, level3Price, level4Price } = preferences;
  const levels = Object.entries(gradeNames()).map(([level, label]) => ({ value: Number(level), label }));
  return [
    {
      rows: [
        {
          type: 'text',
          title: $t({ defaultMessage: '名称' }),
          field: 'itemGradeName',
          required: true,
          maxLength: 50,
          locked,
        },
        {
          type: 'text',
          title: $t({ defaultMessage: '条码' }),
          field: 'itemGradeBarcode',
          maxLength: 50,
          scan: true,
          locked,
          onDone: onBarcode,
        },
        { type: 'text', title: $t({ defaultMessage: '代码' }), field: 'itemGradeCode', maxLength: 50, locked },
        { type: 'text', title: $t({ defaultMessage: '速记码' }), field: 'itemGradePinyin', maxLength: 50, locked },
        { type: 'text', title: $t({ defaultMessage: '规格' }), field: 'itemGradeSpec', maxLength: 100, locked },
        {
          type: 'options',
          title: $t({ defaultMessage: '级别' }),
          field: 'itemGradeType',
          options: levels,
          visible: !isByRate,
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '换算率' }),
          field: 'itemGradeRate',
          emptyAs: 'before',
          visible: isByRate,
          locked,
        },
      ],
    },
    {
      rows: [
        {
          type: 'number',
          title: $t({ defaultMessage: '标准价' }),
          field: 'itemGradeRegularPrice',
          precision: 4,
          emptyAs: 'before',
          locked: pricesLocked,
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '售价2' }),
          field: 'itemGradeLevel2Price',
          precision: 4,
          locked: pricesLocked,
          visible: level2Price,
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '售价3' }),
          field: 'itemGradeLevel3Price',
          precision: 4,
          locked: pricesLocked,
          visible: level3Price,
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '售价4' }),
          field: 'itemGradeLevel4Price',
          precision: 4,
          locked: pricesLocked,
          visible: level4Price,
        },
      ],
    },
    {
      rows: [
        { type: 'switch', title: $t({ defaultMessage: '前台折扣' }), field: 'itemGradeDiscounted', locked },
        { type: 'switch', title: $t({ defaultMessage: '前台议价' }), field: 'itemGradeChangePriceFlag', locked },
        { type: 'switch', title: $t({ defaultMessage: '积分' }), field: 'itemGradePointActived', locked },
        { type: 'switch', title: $t({ defaultMessage: '是否停售' }), field: 'itemGradeSaleCeaseFlag', locked },
        {
          type: 'switch',
          title: $t({ defaultMessage: '是否称重' }),
          field: 'itemGradeWeightFlag',
          locked,
          follow: (_, isWeighed) => ({
            itemGradeWeightFlag: isWeighed,
            ...(!isWeighed && { itemGradePackageActived: false }),
          }),
        },
        {
          type: 'switch',
          title: $t({ defaultMessage: '启用包装盒' }),
          field: 'itemGradePackageActived',
          locked: !line.itemGradeWeightFlag,
        },
      ],
    },
  ];
}
