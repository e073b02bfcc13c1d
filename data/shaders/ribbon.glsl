//! name Tile/Ribbon
//! texture _MainTex
//! texture _DownTex
//! number _HoldHeight 0
//! number _TotalHeight 1
//! number _BlendFactor 0.3
//! number _Alpha 1
//! number _DownAlpha 1
//! color _Color 1 1 1 1
//! color _DownColor 1 1 1 1
//! number _WipeYpos -100

// The body of wavy and trace tiles. Its pictures are discs: their halves are the ends, and the row through the middle
// is drawn out between them. Heights are units along the path. What has been played shows _DownTex, or is wiped away.
const float Foot = 1.72, Ring = 1.4, Disc = 2.215;  // the middles of the ends, from below and above; a picture's size

vec4 Tinted(vec4 color, vec4 by, float alpha) { return color * vec4(by.rgb, 1.0) * by.a * alpha; }

vec4 Paint(vec4 picture) {
    float along = share.y * _TotalHeight;
    float beyond = along - clamp(along, Foot, max(_TotalHeight - Ring, Foot));
    vec2 at = clamp(vec2(share.x, 0.5 + beyond / Disc), 0.01, 0.99);
    float flame = _HoldHeight * (1.0 - Ring / _TotalHeight);  // reaches the ring when all is held
    float waiting = _HoldHeight <= 0.0 ? 1.0 : smoothstep(flame - _BlendFactor - 0.001, flame + _BlendFactor, along);
    vec4 color = mix(Tinted(_DownTex(at), _DownColor, _DownAlpha), Tinted(_MainTex(at), _Color, _Alpha), waiting);
    return color * tint * smoothstep(_WipeYpos - 0.6, _WipeYpos, along);
}
