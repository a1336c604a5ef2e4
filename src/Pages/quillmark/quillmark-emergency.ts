/*
 * Shows how prepared the member is for an emergency, and lets the answers be changed part by part.
 * The first page lists the parts with their ratings, or a start panel while no part has a score
 * and the member may edit. The second page finds its part by the segment in the address. Its
 * transition flag chooses between the wizard, which goes through missing answers, and a single
 * form that returns to the previous page once saved.
 */
import { Component, computed, inject } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { QuillmarkData } from '../../../contract/quillmark.ts';
import { navigateTo } from '../../shared/core/navigate';
import { GetData } from '../../shared/data/quillmark-data';
import { pageParts } from '../../shared/forms/page-parts';
import { CurrentPage } from '../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { mayEdit } from '../../shared/session/user-session';
import { ComponentScore } from './component-score';
import { componentAddress, componentsOf, missingInput, ratingLook, ratingText } from './components';
import { emergencyParts, type EmergencyPart } from './emergency';
import { EmergencyPartForm } from './emergency-part';
import { EmergencyWizard } from './emergency-wizard';
import { QMGuard, ScoreGuard } from './qm-guard';
import { StepPanel } from './step-panel';
import { TipList } from './tip-list';
import { tipsFor } from './tips';
import { withoutBars } from './without-bars';

/**
 * Base for the links to the parts, and the target when an address names an unknown part.
 */
const main_url = '/quillmark/emergency';

/**
 * How well the member is prepared for an emergency, part by part. Members without any answers start with the questions.
 */
@Component({
  selector: 'quillmark-emergency',
  imports: [ComponentScore, pageParts, StepPanel, TipList],
  template: `
    <page-head with_back title="Emergency Preparedness" />
    <div class="qf-main">
      @if (data_set() || !may_edit) {
        <component-score label="Your emergency component" [entry]="component().entry" [headline]="component().headline">
          @if (may_edit && missing()) {
            <button class="qf-button go-on" type="button" (click)="GoOn()">Answer what is missing</button>
          }
        </component-score>
        <section class="qf-card qf-rows" aria-label="Parts">
          @for (component of emergencyComponents(); track component.link) {
            <a class="qf-row" [routerLink]="component.link">
              <span class="qf-row-main">{{ component.title }}</span>
              <span [class]="'qf-tag ' + component.scoreClass">{{ component.score }}</span>
              <qf-icon [src]="next" />
            </a>
          }
        </section>
        @if (may_edit && needs_retirement()) {
          <section class="qf-card prompt">
            <p>Let's add your retirement info and get your complete Quillmark.</p>
            <a class="qf-button tonal" routerLink="/quillmark/retirement/income">Start Retirement</a>
          </section>
        }
        <tip-list [tips]="tips()" />
      } @else {
        <step-panel
          title="Let's get started by adding your emergency savings information."
          button="Get Started"
          (next)="GoOn()"
        />
      }
    </div>
  `,
  styleUrl: 'source-rows.scss',
  styles: `
    /* With large text, the rating takes several lines and leaves room for the name. */
    .qf-row-main {
      min-width: min-content;
    }
    .go-on {
      width: 100%;
      margin-top: 16px;
    }
  `,
})
export class QMEmergency extends VelmoraPage<QuillmarkData> {
  /**
   * Read once when the page is created, unlike the computed values below, so a later change of the
   * right to edit doesn't reach this instance.
   */
  protected readonly may_edit = mayEdit();
  protected readonly next = next;

  protected readonly component = computed(() => componentsOf(this.data().wallet).emergency);
  private readonly _scores = computed(() => this.data().wallet.quillMark.emergencyPrepScore);
  /**
   * One part with a score is enough to leave the start panel. The comparison with undefined lets a
   * score of 0 count as an answer.
   */
  protected readonly data_set = computed(() =>
    emergencyParts.some(({ entry }) => this._scores()[entry]?.score !== undefined),
  );
  /**
   * Serves twice: it decides whether the button for missing answers is shown, and GoOn passes it
   * on to find the address of the question.
   */
  protected readonly missing = computed(() => missingInput(this.data().wallet.quillMark));
  protected readonly emergencyComponents = computed(() =>
    emergencyParts.map(({ entry, title, segment }) => {
      // A part without an entry in the wallet is treated as in progress, so the text and the look
      // of the rating can be derived for it in the same way as for the others.
      const score = this._scores()[entry] ?? { rating: 'InProgress' };
      return { title, link: `${main_url}/${segment}`, score: ratingText(score), scoreClass: ratingLook(score) };
    }),
  );
  /**
   * Retirement counts as open while its rating is 'InProgress'. The template shows the prompt to
   * members who may edit, and not to guests.
   */
  protected readonly needs_retirement = computed(
    () => componentsOf(this.data().wallet).retirement.entry.rating === 'InProgress',
  );
  protected readonly tips = computed(() => tipsFor('emergency', this.data().wallet));

  constructor() {
    super();
    // This is the exact opposite of the template's condition for the results, data_set() ||
    // !may_edit, so it holds just while the start panel is shown. Change both together.
    withoutBars(() => this.may_edit && !this.data_set());
  }

  /**
   * Used by the start panel and by the button for missing answers. The address is worked out at
   * the click, from the wallet as it is then.
   */
  protected GoOn(): void {
    navigateTo(componentAddress('emergency', this.missing()));
  }
}

interface PartData extends QuillmarkData {
  part: EmergencyPart;
  /** The member came to answer missing questions, not to change this part. */
  transition: boolean;
}

/**
 * Turns the segment in the address into the part it stands for, so the page and its forms work
 * with the part itself.
 */
class QMPartGuard extends ScoreGuard<PartData> {
  async onEnter({ params, query }: Address): Promise<PartData> {
    // The lookup needs no member data, so it runs before GetData and an unknown segment leads back
    // to the list of parts without that request.
    const part = emergencyParts.find(({ segment }) => segment === params['part']) ?? redirectTo(main_url);
    // Only the exact text 'true' starts the wizard. Without the parameter, or with another value
    // such as '1', the page shows the single form.
    return { ...(await GetData()), part, transition: query['transition'] === 'true' };
  }
}

/** Changes the answers of one part. Members who came to answer missing questions continue with the next part. */
@Component({
  selector: 'quillmark-emergency-part',
  imports: [EmergencyPartForm, EmergencyWizard, pageParts],
  template: `
    <page-head with_back [title]="data().transition ? 'Emergency Preparedness' : data().part.title" />
    <div class="qf-main narrow">
      @if (data().transition) {
        <emergency-wizard [data]="data()" [part]="data().part" />
      } @else {
        <emergency-part submit_txt="Update" [part]="data().part" [record]="data().wallet" (saved)="page.Back()" />
      }
    </div>
  `,
})
export class QMEmComponent extends VelmoraPage<PartData> {
  protected readonly page = inject(CurrentPage);

  constructor() {
    super();
    // The condition reads the data inside the function, so it follows the transition flag of the
    // current address.
    withoutBars(() => this.data().transition);
  }
}

export const RoutePageModule = pageRoutes(QMEmergency, QMGuard);
/**
 * The route with :part picks this export by name. QMPartGuard belongs to it, because the page
 * can't work without data().part.
 */
export const PartPageModule = pageRoutes(QMEmComponent, QMPartGuard);
