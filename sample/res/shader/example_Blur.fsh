#ifdef GL_ES
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 resolution;
uniform float blurRadius;
uniform float sampleNum;
void main()
{
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int i = 0; i < 15; i++) {
        for (int j = 0; j < 15; j++) {
            if (float(i) >= sampleNum || float(j) >= sampleNum)
                continue;
            vec2 offset = (vec2(float(i), float(j)) / max(sampleNum - 1.0, 1.0) * 2.0 - 1.0) * blurRadius;
            float weight = max(0.0, blurRadius * 1.5 + 0.001 - length(offset));
            sum += texture2D(u_texture, v_texCoord + offset / resolution) * weight;
            weights += weight;
        }
    }
    gl_FragColor = v_color * sum / max(weights, 0.0001);
}
