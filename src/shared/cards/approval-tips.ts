/** Whose estimate the odds of a card are. */
export const QFApprovalTip = `<b>† Quillfin Approval Odds</b> are Quillfin estimates intended to gauge your likelihood of approval for a particular product. These Approval Odds are based on Quillfin data and are not provided or endorsed by the lender.<br><br>Quillfin Approval Odds are not meant to imply or guarantee that you will be approved by the lender or that credit will be extended.`;

/**
 * The tags are part of the text, so it must be rendered as HTML to keep the bold title and the
 * line breaks. The double dagger tells it apart from the single one of the estimate above.
 */
export const ApprovalTip = `<b>†† Lender Approval Odds</b> are lender's assessment to gauge your likelihood of approval for a particular product.<br><br>Lender Approval Odds are not meant to imply or guarantee that you will be approved by the lender or that credit will be extended.`;
