/** Snow on whatever has an upper edge: a lit heap, its body and a blue shade below, never beyond the outline. */
export function snowCap(id: string, thick: number): string {
  // Takes `solid` minus a copy of itself moved down by `down` and roughened, which leaves a ragged
  // band along the upper edges. Being cut from `solid`, it cannot spill over the outline.
  const rim = (name: string, down: number) =>
    `<feOffset in="solid" dy="${down.toFixed(1)}"/><feDisplacementMap in2="rough" scale="${(1.5 * down).toFixed(1)}" xChannelSelector="R" yChannelSelector="G" result="${name}-low"/>` +
    `<feComposite in="solid" in2="${name}-low" operator="out" result="${name}"/>`
  const painted = (name: string, colour: string, opacity: number) =>
    `<feFlood flood-color="${colour}" flood-opacity="${opacity}"/><feComposite in2="${name}" operator="in" result="${name}-paint"/>`
  // With `thick` at 10 the bands reach about 13, 10 and 5 down and are merged widest first, so
  // each leaves the lower edge of the one before in view. Alpha up to 0.65 becomes empty in
  // `solid`, so faint edges carry no snow.
  return (
    `<filter id="${id}" x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB">` +
    `<feTurbulence type="fractalNoise" baseFrequency="${(0.45 / thick).toFixed(4)}" numOctaves="2" seed="5" result="rough"/>` +
    '<feComponentTransfer in="SourceAlpha" result="solid"><feFuncA type="linear" slope="4" intercept="-2.6"/></feComponentTransfer>' +
    rim('shade', 1.3 * thick) +
    rim('body', thick) +
    rim('light', 0.5 * thick) +
    painted('shade', '#7d97ba', 0.55) +
    painted('body', '#dbe6ee', 1) +
    painted('light', '#f8f8f3', 1) +
    '<feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="shade-paint"/><feMergeNode in="body-paint"/><feMergeNode in="light-paint"/></feMerge></filter>'
  )
}
