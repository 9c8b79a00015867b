/** The places of a new transfer, before the user chooses. */
export const noPlaces = {
  branchNum: 0,
  branchName: '',
  outBranchNum: 0,
  outBranchName: '',
  storehouseNum: 0,
  storehouseName: '',
};
