#ifdef GL_ES
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform vec2 resolution; // of the texture, in pixels
uniform float radius; // between two samples, in pixels
void main()
{
    vec2 step = vec2(radius / resolution.x, 0.0);
    vec4 sum = texture2D(u_texture, v_texCoord) * 0.227;
    sum += (texture2D(u_texture, v_texCoord + step) + texture2D(u_texture, v_texCoord - step)) * 0.1946;
    sum += (texture2D(u_texture, v_texCoord + 2.0 * step) + texture2D(u_texture, v_texCoord - 2.0 * step)) * 0.1216;
    sum += (texture2D(u_texture, v_texCoord + 3.0 * step) + texture2D(u_texture, v_texCoord - 3.0 * step)) * 0.0541;
    sum += (texture2D(u_texture, v_texCoord + 4.0 * step) + texture2D(u_texture, v_texCoord - 4.0 * step)) * 0.0162;
    gl_FragColor = v_color * sum;
}
