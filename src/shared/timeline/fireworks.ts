/**
 * Animates rockets and the particles they burst into, on a canvas laid over an element. Each frame
 * draws the current state, then moves the rockets and the particles and drops those that are done;
 * a rocket that arrives adds particles at its target. The state lives in the closure of one call,
 * so two shows don't affect each other. Calling EventFireWorks already adds the canvas and a
 * resize listener, before anything runs. Both stay until the show is destroyed, either by the
 * caller or by the frame that finds launching over and no particles left.
 */
interface Point {
  x: number;
  y: number;
}

/**
 * Its own x and y are the head, which moves on the straight line from start to target. The trail
 * holds up to three earlier positions, newest first, and speed is in pixels per frame.
 */
interface Rocket extends Point {
  start: Point;
  target: Point;
  trail: Point[];
  speed: number;
  color: string;
}

/**
 * The lifetime in left runs down from 1 by decay in each frame. The direction is an angle in
 * radians.
 */
interface Particle extends Point {
  direction: number;
  speed: number;
  left: number;
  decay: number;
}

/** Colors as hue, saturation and lightness. */
const palette = ['4, 91%, 63%', '47, 100%, 49%', '180, 71%, 58%', '120, 100%, 25%'];
/** How much larger the canvas is than the element, in pixels. */
const margin = 20;
const launch_time = 1_500;

const between = (lower: number, upper: number): number => lower + Math.random() * (upper - lower);
const distance = (a: Point, b: Point): number => Math.hypot(b.x - a.x, b.y - a.y);
/**
 * Math.random stays below 1, so the index stays within the palette: 0 to 3 for four colors.
 */
const color = (opacity: number): string => `hsla(${palette[Math.floor(between(0, palette.length))]}, ${opacity})`;

/**
 * Draws rockets that rise from the bottom of an element and burst. After one and a half seconds, no more are launched,
 * and then the canvas is removed.
 */
export function EventFireWorks(element: HTMLElement | null | undefined): {
  runFireWorks: () => void;
  destroyFireWorks: () => void;
} {
  if (!element) throw new Error('No element specified');
  const canvas = document.createElement('canvas');
  canvas.className = 'cv-fireworks';
  canvas.ariaHidden = 'true';
  // Half the margin on each side, 10 pixels, centers a canvas that is 20 pixels larger. Absolute
  // offsets count from the nearest positioned ancestor, so the element itself must be positioned
  // for the two to line up.
  Object.assign(canvas.style, { position: 'absolute', inset: `${-margin / 2}px`, pointerEvents: 'none' });
  const pen = canvas.getContext('2d');
  element.append(canvas);
  // Setting the size of a canvas also wipes it and resets its context, so the picture is lost on a
  // resize until the next frame draws again.
  const fit = (): void => {
    canvas.width = element.offsetWidth + margin;
    canvas.height = element.offsetHeight + margin;
  };
  fit();
  addEventListener('resize', fit);

  let rockets: Rocket[] = [];
  let particles: Particle[] = [];
  let hue = 120;
  let [waited, interval] = [0, 1];
  let started: number | undefined;
  let frame = 0;

  function destroyFireWorks(): void {
    // Each of these steps does nothing when repeated, so the caller may destroy a show that has
    // already ended by itself.
    cancelAnimationFrame(frame);
    removeEventListener('resize', fit);
    canvas.remove();
  }

  // Called once per frame while launching. The first rocket starts on the second call; the
  // interval then grows from 1 to 11, 21, 31 and 41, so the next rockets follow after 12, 22, 32
  // and then 42 calls.
  function launch(): void {
    if (waited < interval) {
      waited += 1;
      return;
    }
    const start = { x: canvas.width / 2, y: canvas.height };
    const target = { x: between(0, canvas.width), y: between(0, canvas.height / 2) };
    const light = between(50, 80);
    rockets.push({ ...start, start, target, trail: [start], speed: 4, color: `hsl(${hue}, 100%, ${light}%)` });
    waited = 0;
    if (interval < 40) interval += 10;
  }

  /** Moves a rocket. Returns false once it has burst. */
  function rise(rocket: Rocket): boolean {
    const { start, target } = rocket;
    rocket.trail = [{ x: rocket.x, y: rocket.y }, ...rocket.trail].slice(0, 3);
    rocket.speed *= 1.03;
    // The share of the way covered after this frame. On a way of 200 pixels the first frame gives
    // 4.12 / 200, about 0.02; at 1 or more the rocket bursts at its target instead of moving past
    // it.
    const done = (distance(start, rocket) + rocket.speed) / distance(start, target);
    if (done >= 1) {
      const burst = Array.from({ length: Math.round(between(15, 30)) }, (): Particle => ({
        ...target,
        direction: between(0, 2 * Math.PI),
        speed: between(1, 10),
        left: 1,
        decay: between(0.01, 0.03),
      }));
      particles.push(...burst);
      return false;
    }
    rocket.x = start.x + (target.x - start.x) * done;
    rocket.y = start.y + (target.y - start.y) * done;
    return true;
  }

  /** Moves a particle. Returns false once it has faded. */
  function fall(particle: Particle): boolean {
    particle.speed *= 0.95;
    particle.x += Math.cos(particle.direction) * particle.speed;
    // The canvas counts y downwards, so the constant 2 pulls particles down while their own speed
    // fades by 5% per frame.
    particle.y += Math.sin(particle.direction) * particle.speed + 2;
    particle.left -= particle.decay;
    // A decay of 0.03 keeps a particle for about 32 frames, one of 0.01 for about 99.
    return particle.left > particle.decay;
  }

  function draw(context: CanvasRenderingContext2D): void {
    // Fade the previous frame to half its strength instead of clearing it. This draws the trails.
    context.globalCompositeOperation = 'destination-out';
    context.fillStyle = 'rgb(0 0 0 / 50%)';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.globalCompositeOperation = 'lighter';
    for (const { x, y, trail, color: stroke } of rockets) {
      // The oldest position is at the end, so the line spans up to three frames of movement.
      const last = trail.at(-1) ?? { x, y };
      context.beginPath();
      context.moveTo(last.x, last.y);
      context.lineTo(x, y);
      context.strokeStyle = stroke;
      context.stroke();
    }
    for (const { x, y } of particles) {
      // Either 2 or 3, chosen anew in each frame like the colors below, which makes the particles
      // flicker.
      const radius = Math.round(between(1.5, 3));
      const glow = context.createRadialGradient(x, y, 0, x, y, radius);
      for (const [stop, opacity] of [
        [0, 0],
        [0.1, 0.1],
        [0.5, 1],
        [1, 0],
      ] as const)
        glow.addColorStop(stop, color(opacity));
      context.beginPath();
      context.arc(x, y, radius, 0, 2 * Math.PI);
      context.fillStyle = glow;
      context.fill();
    }
  }

  function step(): void {
    const now = performance.now();
    // The launch time counts from the first frame, not from the creation of the canvas.
    const launching = now - (started ??= now) < launch_time;
    hue += 0.5;
    // Without a drawing context the show still runs its course unseen, and so still cleans up.
    if (pen) draw(pen);
    // Rockets go first: a burst adds to the particles, which the next line then moves in the same
    // frame.
    rockets = rockets.filter(rise);
    particles = particles.filter(fall);
    if (launching) launch();
    else if (!particles.length) return destroyFireWorks();
    frame = requestAnimationFrame(step);
  }

  return { runFireWorks: step, destroyFireWorks };
}
