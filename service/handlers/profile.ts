import { encipher } from '../../contract/cipher.ts';
import { now } from '../clock.ts';
import { ageOn, emailsOf } from '../members.ts';
import { noticeOf } from '../notices.ts';
import { isOptedOut } from '../phones.ts';
import { on } from '../registry.ts';
import { scoreRecord } from '../score-record.ts';
import { simulationsLeft } from '../simulate.ts';

on('get-profile', ({ member, visit }) => {
  const { signon, email, firstName, lastName, registrationStatus, phone, birthday } = member;
  const notice = noticeOf(member);
  return {
    id: signon.id,
    firstName,
    lastName,
    email,
    emails: emailsOf(member),
    phoneNumber: phone.number && encipher(visit.fieldKey, phone.number),
    phoneNumberVerified: phone.verified,
    invalidPhoneNumber: phone.invalid === true,
    smsOptedOut: isOptedOut(phone.number),
    age: ageOn(now(), birthday),
    hasSecurityCenter: signon.full,
    registrationStatus,
    creditStanding: signon.standing,
    vantageScore: signon.score,
    notice,
    ...(notice === 'income' && { income: scoreRecord(member).income }),
    simulationAvailable: signon.full && simulationsLeft(member) > 0,
    userPlan: signon.userPlan,
    timelineOverlayFlag: member.timelineOverlayFlag,
    timelineCreditScoreFlag: member.timelineCreditScoreFlag,
  };
});

on('confirm-income-time', ({ self }) => {
  self.outdated = self.outdated?.slice(1);
  return {};
});
