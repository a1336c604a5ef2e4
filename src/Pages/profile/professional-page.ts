/*
 * Prepares the profile of a professional for its template: the wording for the profession, the
 * team, the experience, and the insurance kinds to compare. The values are computed from the
 * profile in data, which the base class provides. Only the choice to see the whole team is state
 * of its own.
 */
import { Component, computed, signal } from '@angular/core';
import { type InsuranceType, insuranceTypes } from '../../../contract/insurance.ts';
import type { Profession, ProfessionalProfile } from '../../../contract/profiles.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';
import { ngCarInsuranceWidget } from '../../shared/insurance/car-insurance-widget';
import { RoutePage } from '../../shared/page/route-page';
import { hasKnowledge, KnowledgeList } from './knowledge-list';
import { OffersList } from './offers-list';
import { profileRoutes } from './profile-guard';
import { ReviewedProfilePage } from './reviewed-profile';

/** The name of the profession, and the unit in which its work is counted. */
const kinds: Record<Profession, { type: string; work: [one: string, many: string] }> = {
  attorney: { type: 'Attorney', work: ['Case', 'Cases'] },
  financialadvisor: { type: 'Financial Advisor', work: ['Plan', 'Plans'] },
  insurance: { type: 'Insurance Agent', work: ['Transaction', 'Transactions'] },
  mortgagebroker: { type: 'Mortgage Broker', work: ['Transaction', 'Transactions'] },
  realestateagent: { type: 'Real Estate Agent', work: ['Transaction', 'Transactions'] },
};

/**
 * Fewer years than this count as none at all.
 */
const leastYears = 5;
const teamAtFirst = 2;

/** The profile of an attorney, advisor, agent or broker. */
@Component({
  selector: 'professional-profile',
  imports: [Avatar, KnowledgeList, ngCarInsuranceWidget, OffersList, ReviewedProfilePage, TouchGestures],
  templateUrl: 'professional-page.html',
  styleUrl: 'professional-page.scss',
})
export class ProfessionalPage extends RoutePage<ProfessionalProfile> {
  /**
   * The table has an entry for each profession, which its type enforces, so a new profession
   * doesn't compile until it has a name and a unit.
   */
  protected readonly kind = computed(() => kinds[this.data().type]);
  protected readonly allTeamVisible = signal(false);
  /**
   * A team of five shows two members at first, and all five once allTeamVisible is true.
   */
  protected readonly team = computed(() => this.data().team.slice(0, this.allTeamVisible() ? undefined : teamAtFirst));
  /**
   * 4 years give 0 and 5 give 5, so the number of years is either worth mentioning or 0.
   */
  protected readonly years = computed(() => {
    const { years } = this.data().experience;
    return years >= leastYears ? years : 0;
  });
  /**
   * Uses the filtered years: 3 years with no transactions, no useful answers and no knowledge give
   * false, so the number alone doesn't count as experience.
   */
  protected readonly has_experience = computed(
    () =>
      this.years() > 0 ||
      this.data().experience.transactions > 0 ||
      this.data().useful > 0 ||
      hasKnowledge(this.data()),
  );

  /** The kinds of insurance that this agent sells, for comparing them with our partners' prices. */
  protected readonly widgetOptions = computed(() =>
    (Object.keys(insuranceTypes) as InsuranceType[]).filter((type) =>
      this.data().policies.includes(insuranceTypes[type]),
    ),
  );
  /**
   * The first kind follows the order of insuranceTypes, not the order of the agent's policies. If
   * the agent sells none of them, the result is undefined.
   */
  protected readonly ins_widget_type = computed(() => {
    const [first] = this.widgetOptions();
    return first && insuranceTypes[first];
  });

  protected viewAllTeamMembers(): void {
    this.allTeamVisible.set(true);
  }
}

/**
 * The routes for loading a profile and showing it on this page, under the name that the loader by
 * profile type expects.
 */
export const profileModule = profileRoutes(ProfessionalPage);
