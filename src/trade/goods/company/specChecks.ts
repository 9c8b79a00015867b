import { $t } from '#/services/text/intl';
import { firstOf } from '#/trade/goods/checks';
import type { ItemSpec } from '#/trade/goods/company/companyGoods';
import { boundProblem } from '#/trade/goods/company/specPrices';

/**
 * Returns the missing field of a spec. Applications get their codes when they are accepted, and the main spec uses
 * those of the goods.
 */
function fieldProblem(spec: ItemSpec, itemApplication: boolean): string | undefined {
  const label = spec.barcode_scale_label_num || 0;
  const isMain = !!spec.main_spec_flag;
  return firstOf([
    [!isMain && !itemApplication && !spec.spec_code, $t({ defaultMessage: '请输入规格代码' })],
    [!isMain && !spec.spec_name, $t({ defaultMessage: '请输入规格名称' })],
    [!isMain && !spec.spec_pinyin, $t({ defaultMessage: '请输入规格速记码' })],
    [!isMain && !spec.spec_unit_name, $t({ defaultMessage: '请选择规格单位' })],
    [!(spec.convert_rate! > 0), $t({ defaultMessage: '换算率必须大于0' })],
    [!spec.scene_list?.length, $t({ defaultMessage: '请选择应用范围' })],
    [!Number.isInteger(label) || label < 0 || label > 99, $t({ defaultMessage: '条码秤标签号输入范围是0~99整数' })],
  ]);
}

/** Returns why a spec can't be stored. Wrong prices are reported first. */
export function specProblem(
  spec: ItemSpec,
  others: readonly ItemSpec[],
  { itemApplication = false }: { itemApplication?: boolean },
): string | undefined {
  const { spec_name: specName = '', spec_code: specCode = '' } = spec;
  const isShared = (field: 'spec_name' | 'spec_code') =>
    !!spec[field] && others.some((other) => other[field] === spec[field]);
  return (
    boundProblem(spec) ??
    fieldProblem(spec, itemApplication) ??
    (isShared('spec_name')
      ? $t({ defaultMessage: '名称{specName}已存在' }, { specName })
      : isShared('spec_code')
        ? $t({ defaultMessage: '代码{specCode}已存在' }, { specCode })
        : undefined)
  );
}
