/*
 * Supplies GLSL text in pieces that must be joined into whole programs, each piece after those
 * whose functions it calls, since GLSL needs a declaration before its use. The Frame block with
 * Fog and Tone comes first. Place then serves the vertex shaders of models and outlines, Shadow
 * the pixels of things and near ground, Corner the shaders that cover the whole picture, and
 * Develop the last step to the screen. JOINTS, TEXTURE, OUTLINE, FAR and PLAIN_SHADOW choose
 * variants, so both shaders of a program must agree on those that change what passes between them.
 */
#pragma once

// The text of the renderer's shaders. Light is computed for each vertex; a pixel only mixes sun and shadow. Colours are squared before
// lighting, and the result is the square root: a fast approximation of gamma correction.

// Values that all programs share in a frame. Renderer::FrameValues has the same layout.
inline constexpr char frameShader[] = R"(
layout(std140) uniform Frame {
	mat4 uCamera, uShadowCamera;
	vec4 uEye;         // a: how dense the fog is
	vec4 uSun;         // a: metres in front of a surface at which its shadow is read; a third of it where it faces the sun, or it would shade itself
	vec4 uSunColour;   // a: size of a texel of the shadow map
	vec4 uSkyColour;   // a: how strongly lamps shine
	vec4 uGroundColour;
	vec4 uFogColour;   // a: where fog begins
	vec4 uSkyLow, uSkyHigh; // a of uSkyHigh: brightness of the stars
};

// Returns the fog between the camera and a thing. rgb: colour to add, a: share of the thing's own colour that stays
vec4 Fog(vec3 toEye, float distance, float amount)
{
	float fog = (1. - exp(-max(distance - uFogColour.a, 0.) * uEye.a)) * amount;
	float towardsSun = max(dot(-toEye, uSun.xyz), 0.);
	towardsSun *= towardsSun;
	towardsSun *= towardsSun * towardsSun;
	return vec4(mix(uFogColour.rgb, uSunColour.rgb * vec3(.74, .76, .8), towardsSun * .6) * fog, 1. - fog);
}
vec3 Tone(vec3 c) { return sqrt(c * (1. + c * .12) / (1. + c * .30)); }
)";

// ---- models: many rigid ones in one call or, with JOINTS, a single animated one
inline constexpr char placeShader[] = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aNormal;
layout(location = 2) in vec4 aColour; // a: how much sky the vertex sees
layout(location = 3) in vec4 aExtra;  // joint; gloss; glow in the lower half, room light in the upper half; fog
#ifdef JOINTS
uniform vec4 uJoints[60]; // three rows for each joint
uniform vec4 uTint, uLamp;
#else
layout(location = 4) in vec4 aRow0;
layout(location = 5) in vec4 aRow1;
layout(location = 6) in vec4 aRow2;
layout(location = 7) in vec4 aTint;
layout(location = 8) in vec4 aLamp;
#endif
void Place(out vec3 p, out vec3 n, out vec4 tint)
{
#ifdef JOINTS
	int joint = int(aExtra.x * 255. + .5) * 3;
	vec4 row0 = uJoints[joint], row1 = uJoints[joint + 1], row2 = uJoints[joint + 2];
	tint = uTint;
	vec4 lamp = uLamp;
#else
	vec4 row0 = aRow0, row1 = aRow1, row2 = aRow2;
	tint = aTint;
	vec4 lamp = aLamp;
#endif
	vec4 at = vec4(aPosition, 1);
	p = vec3(dot(row0, at), dot(row1, at), dot(row2, at));
	vec3 squashed = aNormal.xyz / (row0.xyz * row0.xyz + row1.xyz * row1.xyz + row2.xyz * row2.xyz);
	n = normalize(vec3(dot(row0.xyz, squashed), dot(row1.xyz, squashed), dot(row2.xyz, squashed)));
	vec2 away = (p.xz - lamp.xy) * lamp.z;
	tint.a = max(tint.a, lamp.a * max(1. - dot(away, away), 0.));
}
)";

inline constexpr char thingVertex[] = R"(
uniform vec4 uCover; // a: 1 replaces the model's own colour
uniform vec3 uPaint; // multiplied with the model's own colour
uniform vec4 uEmission; // a: gloss
uniform float uLift; // metres towards the sun, at which the shadow is read
out vec3 vSoftLight, vSunLight, vShadow;
#ifdef TEXTURE
uniform vec3 uLow, uSize; // of the resting model
out vec3 vShare, vNormal, vMirrored; // vMirrored: direction of the reflection
out vec4 vFog;
#endif
void main()
{
	vec3 p, n;
	vec4 tint; // a: share of the room light
	Place(p, n, tint);
	vec3 toEye = uEye.xyz - p;
	float distance = length(toEye);
	toEye /= distance;
	vec3 colour = mix(aColour.rgb, uCover.rgb, uCover.a) * uPaint * tint.rgb;
	colour *= colour;
	float sky = aColour.a, up = n.y * .5 + .5;

	vec3 soft = mix(uGroundColour.rgb, uSkyColour.rgb, up) * sky;
	float rim = 1. - max(dot(n, toEye), 0.); // bright edges against the background
	soft += uSkyColour.rgb * (rim * rim * rim * (.35 + .65 * up) * .45 * sky);
	float facing = dot(n, uSun.xyz);
	float sun = smoothstep(0., .2, facing) * (facing + .18) / 1.18; // dark where sunlight only grazes, since shadows have stripes there
	float shine = max(dot(n, normalize(toEye + uSun.xyz)), 0.);
	shine *= shine;
	shine *= shine;
	shine *= shine;
	shine *= shine;
	shine *= shine;
	shine *= (aExtra.y + uEmission.a) * 1.5;

	vec4 fog = Fog(toEye, distance, aExtra.w);
	float own = aExtra.z * (255. / 127.);
	own = own > 1.004 ? (own - 128. / 127.) * uGroundColour.a : own * (1.2 + uSkyColour.a);
	own = max(own, tint.a * uGroundColour.a);
	vSoftLight = colour * (soft + own) + uEmission.rgb;
	vSunLight = (colour * (sun * mix(.75, 1., sky)) + shine) * uSunColour.rgb;
#ifdef TEXTURE
	vShare = (aPosition - uLow) / uSize;
	vNormal = aNormal.xyz;
	vMirrored = reflect(-toEye, n);
	vFog = fog;
#else
	vSoftLight = vSoftLight * fog.a + fog.rgb;
	vSunLight *= fog.a;
#endif
	vShadow = (uShadowCamera * vec4(p + n * (uSun.a * (1. - clamp(facing, 0., .7))) + uSun.xyz * uLift, 1)).xyz * .5 + .5;
	gl_Position = uCamera * vec4(p, 1);
}
)";

// The hardware compares vShadow.z with the depth in the map, so each reading is already a share of
// light, not a depth. The offset has no z, which makes both readings compare the same depth: one
// fully lit and one fully shaded give .5. vShadow must come from the vertex shader, already scaled
// to the range from 0 to 1.
inline constexpr char shadowRead[] = R"(
uniform sampler2DShadow uShadowMap;
in vec3 vShadow;
float Shadow() // 1: lit by the sun. Reads the map twice, each time smoothed by the hardware
{
#ifdef PLAIN_SHADOW
	return texture(uShadowMap, vShadow);
#else
	vec3 aside = vec3(1, .5, 0) * uSunColour.a; // the two readings lie so that edges at 45 degrees show no steps
	return (texture(uShadowMap, vShadow - aside) + texture(uShadowMap, vShadow + aside)) * .5;
#endif
}
)";

// A mask never colours the thing: green mixes in mud, and blue adds the reflection. Full dirt
// covers 82 % of the lit surface, or all of it at full highlight, and keeps half its brightness in
// shadow. Wet gives .12 of the sky's colour between clouds and .42 within them, and nothing where
// the reflection points steeply down. An ordinary texture is squared like the other colours before
// it is multiplied with the light. Fog comes after all this, so that dirt, flash and reflections
// fade with distance too. uOpacity goes to alpha only; the colour isn't multiplied by it.
inline constexpr char thingPixel[] = R"(
in vec3 vSoftLight, vSunLight;
out vec4 oColour;
uniform float uOpacity;
#ifdef TEXTURE
in vec3 vShare, vNormal, vMirrored;
in vec4 vFog;
uniform sampler2D uPicture;
uniform vec4 uDirt; // amount, highlight, flash; a: 1 if the texture is a mask: green is dirt, blue is water
vec3 Wet() // the reflection of the sky and some bright clouds on a wet surface
{
	vec3 way = normalize(vMirrored);
	float cloud = fract(way.x * 1.1 + way.z * .7 + way.y * 1.6);
	float clouds = smoothstep(.5, .54, cloud) * (1. - smoothstep(.68, .72, cloud)) + smoothstep(.78, .8, cloud) * (1. - smoothstep(.84, .86, cloud));
	return uSkyColour.rgb * smoothstep(-.5, .6, way.y) * (.12 + .3 * clouds);
}
void main()
{
	vec4 texel = texture(uPicture, Unwrap(vShare, vNormal));
	vec3 light = vSoftLight + vSunLight * Shadow();
	if (uDirt.a > 0.)
	{
		float dirt = texel.g * uDirt.x;
		vec3 mud = mix(vec3(.42, .30, .16), vec3(1.2, .55, .05), uDirt.y);
		light = mix(light, mud * (.5 + .5 * Shadow()), dirt * (.82 + .18 * uDirt.y)) + Wet() * texel.b + uDirt.z * .6;
	}
	else
		light *= texel.rgb * texel.rgb;
	oColour = vec4(Tone(light * vFog.a + vFog.rgb), uOpacity);
}
#else
void main() { oColour = vec4(Tone(vSoftLight + vSunLight * Shadow()), uOpacity); }
#endif
)";

// ---- depth only, for shadows; and outlines, which are the same model grown along its normals
inline constexpr char depthVertex[] = R"(
#ifdef OUTLINE
uniform float uPush;
uniform float uBehind; // how far the outline lies behind the thing, as a share of the thing's distance; less than 0 for thin panels
uniform vec3 uMiddle;  // of the thing
#endif
void main()
{
	vec3 p, n;
	vec4 tint;
	Place(p, n, tint);
	gl_Position = uCamera * vec4(p, 1);
#if defined(OUTLINE) && !defined(JOINTS)
	if (uBehind < 0.) // a panel grows away from its middle, since the normals at its sharp edges would tear it apart
	{
		vec3 aside = sign(aPosition - uMiddle) / sqrt(aRow0.xyz * aRow0.xyz + aRow1.xyz * aRow1.xyz + aRow2.xyz * aRow2.xyz);
		n = vec3(dot(aRow0.xyz, aside), dot(aRow1.xyz, aside), dot(aRow2.xyz, aside));
	}
#endif
#ifdef OUTLINE // equally wide at any distance
	vec4 behind = uCamera * vec4(p + (p - uEye.xyz) * uBehind, 1);
	gl_Position = uCamera * vec4(p + n * uPush * gl_Position.w, 1);
	gl_Position.z = behind.z / behind.w * gl_Position.w;
#endif
}
)";
// Without an output, the pixel's depth still comes from gl_Position, which is all that a shadow
// map needs.
inline constexpr char noPixel[] = "void main() {}";
// uColour is written as it is, without squaring, light, fog or Tone, so it must already be the
// colour wanted in the canvas. It takes no input from the vertex shader and therefore fits both
// outlines and plain triangles.
inline constexpr char plainPixel[] = "out vec4 oColour; uniform vec4 uColour; void main() { oColour = uColour; }";

// ---- triangles in one plain colour, such as guide lines
inline constexpr char plainVertex[] = R"(
layout(location = 0) in vec3 aPosition;
void main() { gl_Position = uCamera * vec4(aPosition, 1); }
)";

// ---- ground
inline constexpr char groundVertex[] = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aNormal;
uniform vec4 uArea; // middle and half size of the picture, in metres
out vec2 vPicture;
out float vSun;
out vec3 vShadow;
out vec4 vFog;
void main()
{
	vec3 toEye = uEye.xyz - aPosition;
	float distance = length(toEye);
	vPicture = (aPosition.xz - uArea.xy) / uArea.zw * .5 + .5;
	vSun = clamp(dot(normalize(aNormal.xyz), uSun.xyz), 0., 1.);
	vFog = Fog(toEye / distance, distance, 1.);
	vShadow = (uShadowCamera * vec4(aPosition, 1)).xyz * .5 + .5;
	gl_Position = uCamera * vec4(aPosition, 1);
}
)";
// The sky's share is the same for any slope; only the sun's share depends on the normal and on the
// shadow. With FAR, the ground counts as sunlit and the shadow map isn't read, so Shadow needn't
// be declared. Squaring and Tone nearly cancel out at a light of 1 without fog: .5 in the picture
// becomes .25 and is shown as about .49.
inline constexpr char groundPixel[] = R"(
in vec2 vPicture;
in float vSun;
in vec4 vFog;
out vec4 oColour;
uniform sampler2D uPicture;
void main()
{
	vec3 colour = texture(uPicture, vPicture).rgb;
	colour *= colour;
#ifdef FAR
	float shadow = 1.;
#else
	float shadow = Shadow();
#endif
	oColour = vec4(Tone(colour * (uSkyColour.rgb * .95 + uSunColour.rgb * (vSun * shadow)) * vFog.a + vFog.rgb), 1);
}
)";

// ---- grass, straw and flowers, which are lit like the level ground below them
inline constexpr char tuftVertex[] = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aColour;
out vec3 vSoftLight, vSunLight, vShadow;
void main()
{
	vec3 toEye = uEye.xyz - aPosition;
	float distance = length(toEye);
	vec4 fog = Fog(toEye / distance, distance, 1.);
	vec3 colour = aColour.rgb * aColour.rgb * fog.a;
	vSoftLight = colour * uSkyColour.rgb + fog.rgb;
	vSunLight = colour * uSunColour.rgb * clamp((uSun.y + .18) / 1.18, 0., 1.);
	vShadow = (uShadowCamera * vec4(aPosition + vec3(0, uSun.a, 0), 1)).xyz * .5 + .5;
	gl_Position = uCamera * vec4(aPosition, 1);
}
)";

// ---- sky: one triangle over the whole picture, drawn only where no solid thing was drawn
inline constexpr char wholePicture[] = "vec2 Corner() { return vec2(gl_VertexID == 1 ? 3. : -1., gl_VertexID == 2 ? 3. : -1.); }\n";
// Corner makes (-1, -1), (3, -1) and (-1, 3) from the vertex numbers 0 to 2, so no vertex buffer
// is read. The depth is 1, the farthest possible; on a depth buffer cleared to 1, the depth test
// must therefore let equal values pass. vDirection stays without normalizing here, because only
// the plain sum changes evenly across the triangle and gives each pixel its true direction.
inline constexpr char skyVertex[] = R"(
uniform vec3 uRight, uUp, uForward; // uRight and uUp are half as long as the picture is wide and high at a distance of 1
out vec3 vDirection;
void main()
{
	vDirection = uForward + uRight * Corner().x + uUp * Corner().y;
	gl_Position = vec4(Corner(), 1, 1);
}
)";
// The horizon has the colour of the fog, so that distant land fades into it without a seam.
// uSkyLow takes over up to a height of .22, and uSkyHigh from .12 to .75. The sun's disc is full
// within about 2.4 degrees of its middle and ends at about 3. A pixel looks for a star in its own
// cell only; the star's middle therefore keeps between .2 and .8 of the cell, or the border would
// cut it off. About one cell in seven has a star.
inline constexpr char skyPixel[] = R"(
in vec3 vDirection;
out vec4 oColour;
void main()
{
	vec3 d = normalize(vDirection);
	float up = max(d.y, 0.), sun = max(dot(d, uSun.xyz), 0.);
	vec3 c = mix(uFogColour.rgb, uSkyLow.rgb, smoothstep(0., .22, up));
	c = mix(c, uSkyHigh.rgb, smoothstep(.12, .75, up));
	vec3 glow = uSunColour.rgb * vec3(.74, .8, .86);
	float sun2 = sun * sun, sun8 = sun2 * sun2 * sun2 * sun2, sun16 = sun8 * sun8, sun64 = sun16 * sun16 * sun16 * sun16;
	c = mix(c, glow, min(1., sun8 * .30 + sun64 * .55));
	c += glow * 1.5 * smoothstep(.9986, .9991, sun);
	if (uSkyHigh.a > 0. && up > 0.) // stars: a grid is laid over the sky, and some of its cells have one
	{
		vec2 at = d.xz / (1. + d.y) * 60., cell = floor(at);
		vec2 luck = fract(sin(vec2(dot(cell, vec2(127.1, 311.7)), dot(cell, vec2(269.5, 183.3)))) * 43758.5453);
		float star = smoothstep(.12, .02, length(at - cell - .2 - .6 * luck)) * step(.86, fract(luck.x * 7.7 + luck.y * 3.1));
		c += star * uSkyHigh.a * smoothstep(0., .3, up);
	}
	oColour = vec4(Tone(c), 1);
}
)";

// ---- soft spots of shade and light; SoftSpots::Spot describes the values
inline constexpr char spotVertex[] = R"(
layout(location = 0) in vec4 aMiddle;
layout(location = 1) in vec4 aAcross;
layout(location = 2) in vec4 aAlong;
layout(location = 3) in vec4 aColour;
out vec2 vAcross;
flat out vec2 vEven;
flat out vec4 vColour;
void main()
{
	vAcross = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2. - 1.;
	vEven = vec2(aMiddle.a, aAcross.a);
	vColour = aColour;
	gl_Position = uCamera * vec4(aMiddle.xyz + aAcross.xyz * vAcross.x + aAlong.xyz * vAcross.y, 1);
}
)";
// vEven is the share of the half width and half length that keeps the full colour; it must stay
// below 1, or the division fails. Beyond it, the spot fades: with .5 even and a pixel at .75 on
// one axis, rim is .5, a is .75 and .56 of the colour remains. The corners of the rectangle come
// out as 0, which rounds the spot. Alpha shrinks together with the colour.
inline constexpr char spotPixel[] = R"(
in vec2 vAcross;
flat in vec2 vEven;
flat in vec4 vColour;
out vec4 oColour;
void main()
{
	vec2 rim = max(abs(vAcross) - vEven, 0.) / (1. - vEven);
	float a = max(1. - dot(rim, rim), 0.);
	oColour = vColour * (a * a);
}
)";

// ---- smoothing of jagged edges: finds edges in brightness and blurs along them. It reads whole texels only, since interpolated reading
// takes several times as long on machines without a graphics card.
inline constexpr char smoothVertex[] = "out vec2 vAside; void main() { vAside = Corner(); gl_Position = vec4(vAside, 0, 1); }";
// Raises contrast and colours, and darkens the corners of the picture a little.
inline constexpr char developShader[] = R"(
in vec2 vAside;
vec3 Develop(vec3 c)
{
	c *= .78 + c * (.66 - .44 * c); // 22 % of c * c * (3 - 2 * c)
	c = c * 1.1 - .1 * dot(c, vec3(.3, .59, .11));
	float aside = dot(vAside, vAside) * .5;
	return c * (1. - .22 * aside * aside);
}
)";
// The differences in brightness, swapped between the axes, point along the edge. Dividing by the
// smaller one makes a diagonal step (1, 1), while a level edge with a - b = .5 and l - r = 0
// reaches the limit and steps (2, 0). The clamp of p leaves room for these two texels. The weights
// .16, two of .17 and two of .25 add up to 1. The blurred colour is dropped if its brightness
// leaves the range of the five nearest texels, since it then took in something beyond this edge.
// Picture and target must match texel for pixel.
inline constexpr char smoothPixel[] = R"(
uniform sampler2D uPicture;
out vec4 oColour;
float Light(vec3 c) { return dot(c, vec3(.3, .59, .11)); }
void main()
{
	ivec2 p = clamp(ivec2(gl_FragCoord.xy), ivec2(2), textureSize(uPicture, 0) - 3); // so that no texel outside the picture is read
	vec3 c = texelFetch(uPicture, p, 0).rgb;
	vec3 left = texelFetch(uPicture, p - ivec2(1, 0), 0).rgb, right = texelFetch(uPicture, p + ivec2(1, 0), 0).rgb;
	vec3 below = texelFetch(uPicture, p - ivec2(0, 1), 0).rgb, above = texelFetch(uPicture, p + ivec2(0, 1), 0).rgb;
	float here = Light(c), l = Light(left), r = Light(right), b = Light(below), a = Light(above);
	float low = min(here, min(min(l, r), min(b, a))), high = max(here, max(max(l, r), max(b, a)));
	vec2 along = vec2(a - b, l - r), size = abs(along);
	along = clamp(along / max(min(size.x, size.y), .12 * (size.x + size.y) + 1e-4), -2., 2.);
	vec3 beside = size.x > size.y ? left + right : below + above;
	ivec2 far = ivec2(floor(along + .5));
	vec3 wide = c * .16 + beside * .17 + (texelFetch(uPicture, p - far, 0).rgb + texelFetch(uPicture, p + far, 0).rgb) * .25;
	float light = Light(wide);
	bool isEdge = high - low >= max(.04, high * .10) && light >= low && light <= high;
	oColour = vec4(Develop(isEdge ? wide : c), 1);
}
)";
// Copies without smoothing, yet calls Develop so that contrast and colours match those of the
// smoothed picture. uPixel is the size of one screen pixel as a share of the picture: at 1/800,
// the first pixel, whose middle is at .5, reads at .000625. The lookup goes by share, so the
// picture may differ in size from the screen.
inline constexpr char copyPixel[] = R"(
uniform sampler2D uPicture;
uniform vec2 uPixel;
out vec4 oColour;
void main() { oColour = vec4(Develop(texture(uPicture, gl_FragCoord.xy * uPixel).rgb), 1); }
)";
