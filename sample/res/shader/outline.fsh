#ifdef GL_ES
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec3 u_outlineColor;
const float kWidth = 0.012; // of the picture
void main()
{
    vec4 color = v_color * texture2D(u_texture, v_texCoord);
    float around = 0.0;
    for (int i = 0; i < 8; i++) {
        float angle = float(i) * 0.7854;
        around = max(around, texture2D(u_texture, v_texCoord + kWidth * vec2(cos(angle), sin(angle))).a);
    }
    float line = around * (1.0 - color.a) * v_color.a;
    gl_FragColor = vec4(color.rgb * color.a + u_outlineColor * line, color.a + line);
}
