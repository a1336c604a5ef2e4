/*
 * Loads an article by its slug and brings its markup to life. The guard fetches the article,
 * Angular draws the text, and an effect then creates an `EduPostUI`, which enhances the drawn
 * elements one frame later. Each `EduPostUI` belongs to one run of the effect: when new data
 * arrives or the page goes away, it is destroyed before another one takes over.
 */
import {
  afterRenderEffect,
  ApplicationRef,
  Component,
  inject,
  Injector,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import type { EduArticle } from '../../../contract/education.ts';
import { API } from '../../shared/api/api';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { accepted } from '../../shared/data/data-module';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { NgTemplateOutlet } from '@angular/common';
import { Avatar } from '../../shared/display/avatar';
import { pageParts } from '../../shared/forms/page-parts';
import { ngRating } from '../../shared/reviews/rating-box';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { QnAComp } from '../../shared/reviews/questions/qna-comp';
import { EduHepful } from '../../shared/share/edu-hepful';
import { EduCitationBtn } from './edu-citation';
import { EduLinks } from './edu-links';
import { EduPostUI } from './edu-post-ui';

/**
 * The article can be null. The effect in the page then creates no `EduPostUI`.
 */
interface EduPost {
  article: EduArticle | null;
}

class EduPostGuard extends RouteGuard<EduPost> {
  override readonly access = 'any';

  async onEnter({ segments }: Address): Promise<EduPost> {
    // Slugs may contain slashes, so all segments after the first are joined again: the segments
    // "a", "b" and "c" give the slug "b/c".
    const data = { slug: segments.slice(1).join('/') };
    const options = { needs_session: false, events: false, retry: 1 };
    return accepted(await API.fetchV3({ method: 'GET', action: 'education/article', data, ...options }));
  }
}

/** An article. Its markup comes from the service. Marked elements become components after the text has been drawn. */
@Component({
  selector: 'edu-post-page',
  imports: [
    Avatar,
    DisclosureComponent,
    EduCitationBtn,
    EduHepful,
    EduLinks,
    ngRating,
    NgTemplateOutlet,
    pageParts,
    QnAComp,
    TouchGestures,
  ],
  templateUrl: 'edu-post-page.html',
  styleUrls: ['edu-post-page.scss', 'edu-post-text.scss'],
  encapsulation: ViewEncapsulation.None, // the service's markup lacks the attributes that scope a component's styles
})
export class EduPostPage extends RoutePage<EduPost> {
  protected readonly qna_intro =
    'Editorial and user-generated content on this page is not reviewed or otherwise endorsed by any financial institution. ' +
    'Please keep in mind that it is not a financial institution’s responsibility to ensure all posts and questions are answered.';
  /**
   * Unset until the effect has first run with an article.
   */
  protected _ui?: EduPostUI;

  constructor() {
    super();
    // `inject` only works while the component is being constructed, so the services are fetched
    // here and not in the effect, which runs later.
    const [app, injector, scroller] = [inject(ApplicationRef), inject(Injector), inject(ScrollerService)];
    // New data replaces the markup, so its elements have to be enhanced again.
    afterRenderEffect((onCleanup) => {
      // Reading `data` here is what makes the effect run again for new data.
      const { article } = this.data();
      if (!article) return;
      // Created before the frame is requested, so that the cleanup has an object to destroy even
      // if the frame never comes.
      const ui = (this._ui = new EduPostUI(app, injector, scroller, article));
      // Waits for a frame, so that the text is drawn first.
      const frame = requestAnimationFrame(() => untracked(() => this._Enhance(ui)));
      // Runs before the next run of the effect and when the component is destroyed. Canceling the
      // frame matters if this happens before it fires: otherwise `_Enhance` would work on an
      // object that has already been destroyed.
      onCleanup(() => {
        cancelAnimationFrame(frame);
        ui.Destroy();
      });
    });
  }

  /**
   * Runs at most once for each `EduPostUI`, after the article's markup is in the document. The
   * steps are called one after another, so an exception in one of them would keep the later ones
   * from starting. Whatever a new step sets up must also end with `Destroy`, since the cleanup
   * calls nothing else on the object.
   */
  private _Enhance(ui: EduPostUI): void {
    ui.InitiateSharing();
    ui.InitiateCardBanner();
    ui.InitiateTableSearch();
    ui.InitiateExpertsDev();
    ui.InitiateTableSorting();
    ui.InitiateHorizontalCharts();
    ui.InitiateGeoCharts();
    ui.InitiateHotelCalculator();
    ui.InitiateCIWidget();
    ui.InitiateCCSections();
    ui.InitiateFreeCreditModal();
  }
}

export const RoutePageModule = pageRoutes(EduPostPage, EduPostGuard);
