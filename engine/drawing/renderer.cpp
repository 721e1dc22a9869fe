/*
 * Draws the passes of a frame with OpenGL ES. Render first brings changed atlas pictures and the
 * vertices of all passes to the card. The graded passes at the front of the list then go into an
 * off-screen scene, which Grade copies to the window through its shader, and the other passes are
 * drawn over it. Card owns the OpenGL objects and is tied to the context that was current when it
 * was made. TakeVertices and Draw have to go through the passes in the same order, because
 * m_drawnQuads alone tells where a batch begins in the shared buffer.
 */
#include "engine/drawing/renderer.h"

#include "engine/drawing/grading.h"
#include "engine/drawing/pixels.h"

#include <SDL_video.h>
#include <cstddef>
#include <epoxy/gl.h>
#include <fmt/format.h>

namespace engine {

using Vertex = DrawList::Vertex;

// The locations match the order of k_attributes in Card's constructor. The limits are drawn in by
// half a pixel so that linear filtering can't reach a neighbour in the atlas: 10 to 26 becomes
// 10.5 to 25.5, the centres of the outermost pixels. Flat values come from a single corner of a
// triangle, so the corners of a quad should agree on them.
static constexpr const char* k_spriteVertexShader = R"(#version 300 es
uniform vec4 u_view; // scale and offset from the plane of the list to the screen
layout(location = 0) in vec2 a_position;
layout(location = 1) in vec2 a_pixel;
layout(location = 2) in vec4 a_limits;
layout(location = 3) in vec4 a_color;
layout(location = 4) in vec4 a_mix;
out highp vec2 v_pixel;
flat out highp vec4 v_limits;
flat out lowp vec4 v_color;
flat out lowp vec4 v_mix;

void main() {
    gl_Position = vec4(a_position * u_view.xy + u_view.zw, 0, 1);
    v_pixel = a_pixel;
    v_limits = a_limits + vec4(0.5, 0.5, -0.5, -0.5);
    v_color = a_color;
    v_mix = a_mix;
}
)";

// At an even scale of s atlas pixels per screen pixel the sum is 2 * s * s, so four samples begin
// above s = 2.12. Turning the offset by a right angle each time places them around the centre. The
// plate is 0 for colours up to 0.14 of alpha and reaches 1 at about 0.21, which spares dark ink;
// floor makes it 1 everywhere once the mix is 1. Colours are premultiplied, so a v_color with
// alpha 0 adds its light to what lies below.
static constexpr const char* k_spriteFragmentShader = R"(#version 300 es
precision highp float;
uniform lowp sampler2D u_page;
in vec2 v_pixel;
flat in vec4 v_limits;
flat in lowp vec4 v_color;
flat in lowp vec4 v_mix;
out lowp vec4 o_color;

void main() {
    // What is shown well below half its size needs more than the four nearest pixels.
    vec2 across = dFdx(v_pixel), down = dFdy(v_pixel);
    bool isSmall = dot(across, across) + dot(down, down) > 9.0;
    vec2 offset = isSmall ? 0.25 * (across + down) : vec2(0);
    int samples = isSmall ? 4 : 1, i = 0;
    vec4 color = vec4(0);
    do {
        vec2 pixel = clamp(v_pixel + offset, v_limits.xy, v_limits.zw);
        color += texture(u_page, pixel / vec2(textureSize(u_page, 0)));
        offset = vec2(-offset.y, offset.x);
    } while (++i < samples);
    color /= float(samples);

    // The ink keeps its colour until the mix is complete, so that a flash leaves the drawing.
    float plate = clamp((max(color.r, max(color.g, color.b)) - 0.14 * color.a) * 14.0, 0.0, 1.0);
    color.rgb = mix(color.rgb, v_mix.rgb * color.a, v_mix.a * max(plate, floor(v_mix.a)));
    o_color = color * v_color;
}
)";

// One triangle that covers the screen.
static constexpr const char* k_gradingVertexShader = R"(#version 300 es
out highp vec2 v_place; // -1 to 1
void main() {
    v_place = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    gl_Position = vec4(v_place, 0, 1);
}
)";

// A saturation of 0 gives grey and 1 changes nothing. Tints are doubled, so 0.5 is neutral. The
// vignette is 0 around the centre; at a corner 0.8 + 0.7 - 0.35 = 1.15 is clamped to 1, so the
// corner loses the whole strength. The noise moves a value by at most three quarters of one 8-bit
// step.
static constexpr const char* k_gradingFragmentShader = R"(#version 300 es
precision highp float;
uniform sampler2D u_scene;
uniform vec3 u_shadows;
uniform vec3 u_lights;
uniform vec3 u_strengths; // amount, saturation, vignette
in vec2 v_place;
out lowp vec4 o_color;

void main() {
    vec3 color = texture(u_scene, 0.5 + 0.5 * v_place).rgb;
    float luma = dot(color, vec3(0.3, 0.59, 0.11));
    color = luma + (color - luma) * u_strengths.y;
    color = mix(color, color * 2.0 * mix(u_shadows, u_lights, luma), u_strengths.x);
    color *= 1.0 - u_strengths.z * clamp(dot(v_place * v_place, vec2(0.8, 0.7)) - 0.35, 0.0, 1.0);
    // Soft gradients would show bands without a little noise.
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    o_color = vec4(color + (noise - 0.5) * 1.5 / 255.0, 1);
}
)";

// Doesn't look at the result: a shader that failed to compile also makes linking fail, and
// MakeProgram then fetches the log.
static GLuint Compile(GLuint program, GLenum kind, const char* source) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    return shader;
}

static GLuint MakeProgram(const char* vertexShader, const char* fragmentShader) {
    const GLuint program = glCreateProgram();
    const GLuint shaders[] = {Compile(program, GL_VERTEX_SHADER, vertexShader),
                              Compile(program, GL_FRAGMENT_SHADER, fragmentShader)};
    glLinkProgram(program);
    GLint isLinked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char problem[1024] = "";
        // The first log with text in it is the one reported; longer logs are cut to the size of
        // the buffer.
        for (GLuint shader : shaders) {
            glGetShaderInfoLog(shader, sizeof problem, nullptr, problem);
            if (*problem) break;
        }
        throw std::runtime_error(fmt::format("a shader can't be compiled: {}", problem));
    }
    // An attached shader is merely marked here and goes away together with its program.
    for (GLuint shader : shaders) glDeleteShader(shader);
    return program;
}

static bool DrawsOnProcessor() {
    static constexpr const char* k_programs[] = {"llvmpipe", "softpipe", "SwiftShader"};
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    // Searches for a part of the name, since drivers put versions and other details around it.
    return std::ranges::any_of(k_programs,
                               [&](auto program) { return name.find(program) != name.npos; });
}

// Holds the OpenGL names and what is remembered about them between frames. The initializers run in
// the order of declaration and already call OpenGL, so a context has to be current before a Card
// is made. Copying is ruled out because two owners would delete the same names.
struct Renderer::Card {
    const SDL_GLContext context = SDL_GL_GetCurrentContext();
    const bool drawsOnProcessor = DrawsOnProcessor(); // without a graphics card
    GLuint spriteProgram = MakeProgram(k_spriteVertexShader, k_spriteFragmentShader);
    GLuint gradingProgram = MakeProgram(k_gradingVertexShader, k_gradingFragmentShader);
    GLint view = glGetUniformLocation(spriteProgram, "u_view");

    GLuint vertexLayout = 0;
    GLuint vertexBuffer = 0;
    GLuint indexBuffer = 0;
    // How many quads the index buffer covers, which may be more than a frame needs.
    size_t indexedQuads = 0;

    int atlasNumber = 0;
    std::vector<GLuint> pages;    // of the atlas; most stay when it starts anew
    size_t usedPages = 0;         // by it
    std::vector<uint32_t> pixels; // of the picture that is being painted
    bool hasPainted = false;      // in the last frame, which took its time for that

    GLuint sceneTarget = 0; // what will be graded is drawn here first
    GLuint scene = 0;
    // Size of the scene texture; another size means a new texture.
    Vec2 sceneSize;

    Card();
    ~Card();
    Card(const Card&) = delete;

    bool IsLost() const { return SDL_GL_GetCurrentContext() != context; }
    void TakeVertices(std::span<const DrawPass> passes);
    void MakeIndices(size_t quads);
    void TakePictures(Atlas& images);
    void SetPageCount(size_t count);
    static GLuint MakePage();
    void MakeScene(Vec2 size);
    void Grade(const Grading& grading) const;
};

Renderer::Card::Card() {
    glGenVertexArrays(1, &vertexLayout);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glGenFramebuffers(1, &sceneTarget);

    // The layout has to be bound first, as it remembers the index buffer and the attributes set
    // below. It stays bound from here on, so neither MakeIndices nor Draw binds it again.
    glBindVertexArray(vertexLayout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    struct Attribute {
        int count;
        GLenum type;
        bool isFraction;
        size_t offset;
    };
    // The position in this table is the location in the shader. Limits arrive as plain numbers,
    // 200 as 200.0, while fractions are scaled, 255 to 1.0.
    static constexpr Attribute k_attributes[] = {
        {2, GL_FLOAT, false, offsetof(Vertex, position)},
        {2, GL_FLOAT, false, offsetof(Vertex, pixel)},
        {4, GL_UNSIGNED_SHORT, false, offsetof(Vertex, limits)},
        {4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color)},
        {4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, mix)},
    };
    for (GLuint i = 0; i < std::size(k_attributes); i++) {
        const Attribute& a = k_attributes[i];
        glEnableVertexAttribArray(i);
        glVertexAttribPointer(i, a.count, a.type, a.isFraction, sizeof(Vertex),
                              reinterpret_cast<const void*>(a.offset));
    }
}

Renderer::Card::~Card() {
    // The names belong to the context that is gone; in another one the same numbers could stand
    // for its own objects.
    if (IsLost()) return;
    for (GLuint program : {spriteProgram, gradingProgram}) glDeleteProgram(program);
    for (GLuint buffer : {vertexBuffer, indexBuffer}) glDeleteBuffers(1, &buffer);
    glDeleteTextures(GLsizei(pages.size()), pages.data());
    // OpenGL ignores the name 0, so this also holds when no scene was ever made.
    glDeleteTextures(1, &scene);
    glDeleteVertexArrays(1, &vertexLayout);
    glDeleteFramebuffers(1, &sceneTarget);
}

void Renderer::Card::TakeVertices(std::span<const DrawPass> passes) {
    size_t count = 0;
    for (const DrawPass& pass : passes) count += pass.list->Vertices().size();
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    // Fresh storage each frame lets the card finish reading the old vertices without making the
    // processor wait.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(count * sizeof(Vertex)), nullptr, GL_STREAM_DRAW);
    size_t offset = 0;
    for (const DrawPass& pass : passes) {
        const auto vertices = pass.list->Vertices();
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(offset), GLsizeiptr(vertices.size_bytes()),
                        vertices.data());
        offset += vertices.size_bytes();
    }
    // Four vertices make a quad, so count / 2 is room for twice the quads needed: 400 vertices are
    // 100 quads and get indices for 200. Growing this way keeps rebuilds rare.
    if (count / 4 > indexedQuads) MakeIndices(count / 2);
}

void Renderer::Card::MakeIndices(size_t quads) {
    std::vector<uint32_t> indices;
    indices.reserve(quads * 6);
    // Two triangles share the diagonal from corner 0 to corner 2. The third quad starts at vertex
    // 8 and gets 8, 9, 10, 8, 10, 11. The indices count from the start of the shared buffer, so
    // they fit whatever pass a quad belongs to.
    for (size_t first = 0; first < quads * 4; first += 4)
        for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(uint32_t(first) + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)),
                 indices.data(), GL_STATIC_DRAW);
    indexedQuads = quads;
}

void Renderer::Card::TakePictures(Atlas& images) {
    const bool startsAnew = std::exchange(atlasNumber, images.Number()) != images.Number();
    // A new page can take longer than a frame. So the first ones are made while little is seen, and
    // as many stay as a run needs; of finer pictures, as many as the last place had.
    static constexpr size_t k_first = 8, k_ofARun = 12;
    // Here usedPages still is the count of the previous atlas, so this has to come before the next
    // assignment. With 20 pages of which 15 were used, max(15, 12) keeps 15; with 5 pages of which
    // 3 were used, it becomes 8.
    if (startsAnew && !pages.empty())
        SetPageCount(std::max(usedPages, std::clamp(pages.size(), k_first, k_ofARun)));
    usedPages = size_t(images.PageCount());
    // Without a new atlas, pages are added but not taken away.
    SetPageCount(std::max(usedPages, pages.size()));

    const std::vector<Atlas::Change> changes = images.TakeChanges();
    // KeepPace leaves out the time of such a frame, as painting says nothing about how fast the
    // card draws.
    hasPainted = !changes.empty();
    for (const Atlas::Change& change : changes) {
        const AtlasImage& where = change.where;
        const size_t count = size_t(where.width) * where.height;
        // The buffer grows to the largest picture so far and isn't cleared, so paint may find old
        // pixels and has to set all of its span.
        if (pixels.size() < count) pixels.resize(count);
        change.paint(std::span(pixels).first(count));
        glBindTexture(GL_TEXTURE_2D, pages[where.page]);
        glTexSubImage2D(GL_TEXTURE_2D, 0, where.x, where.y, where.width, where.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, pixels.data());
    }
}

void Renderer::Card::SetPageCount(size_t count) {
    // Removes from the back, so the pages that stay keep their index, and with it the batches that
    // refer to them.
    for (; pages.size() > count; pages.pop_back()) glDeleteTextures(1, &pages.back());
    while (pages.size() < count) pages.push_back(MakePage());
}

GLuint Renderer::Card::MakePage() {
    GLuint page = 0;
    glGenTextures(1, &page);
    glBindTexture(GL_TEXTURE_2D, page);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, Atlas::k_pageSize, Atlas::k_pageSize);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    return page;
}

// Ten bits for each colour, as a scene is made of many faint lights and shadows.
void Renderer::Card::MakeScene(Vec2 size) {
    // Bound before the early return, since Render relies on the scene being the target either way.
    glBindFramebuffer(GL_FRAMEBUFFER, sceneTarget);
    if (scene && sceneSize == size) return;
    glDeleteTextures(1, &scene);
    glGenTextures(1, &scene);
    glBindTexture(GL_TEXTURE_2D, scene);
    // Such storage can't be resized, hence the new texture, which then has to be attached again.
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGB10_A2, int(size.x), int(size.y));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, scene, 0);
    sceneSize = size;
}

void Renderer::Card::Grade(const Grading& grading) const {
    const auto set = [&](const char* name, float x, float y, float z) {
        glUniform3f(glGetUniformLocation(gradingProgram, name), x, y, z);
    };
    // The sampler isn't set anywhere and so reads texture unit 0, the one in use throughout.
    glBindTexture(GL_TEXTURE_2D, scene);
    glUseProgram(gradingProgram);
    set("u_shadows", grading.shadows.r, grading.shadows.g, grading.shadows.b);
    set("u_lights", grading.lights.r, grading.lights.g, grading.lights.b);
    set("u_strengths", grading.amount, grading.saturation, grading.vignette);
    glDisable(GL_BLEND);
    // The shader makes the corners from gl_VertexID and reads no vertex data.
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

Renderer::Renderer() : m_card(std::make_unique<Card>()) {}
// Defined here because unique_ptr needs the complete Card to delete it.
Renderer::~Renderer() = default;

bool Renderer::HasLostContext() const { return m_card->IsLost(); }

void Renderer::KeepPace(float frameSeconds, float dueSeconds) {
    if (!m_card->hasPainted) m_sharpness.TakeFrame(frameSeconds, dueSeconds);
    // Two thirds in each direction leave 4/9 of the pixels: 1920 by 1080 becomes 1280 by 720. The
    // next Render picks this up.
    m_sceneScale = m_card->drawsOnProcessor || m_sharpness.IsCoarse() ? 2 / 3.0f : 1;
}

// The graded passes have to stand at the front. The first one without grading ends the scene, and
// the grading of the very first pass applies to the whole scene.
void Renderer::Render(const std::vector<DrawPass>& passes, Vec2 screenSize) {
    m_drawCalls = 0;
    m_drawnQuads = 0;
    // Comes before drawing, because batches refer to pages that may not exist until now.
    m_card->TakePictures(World::Current().Get<Atlas>());
    m_card->TakeVertices(passes);

    const auto above = std::ranges::find(passes, nullptr, &DrawPass::grading);
    if (above != passes.begin()) {
        m_size = {std::round(screenSize.x * m_sceneScale), std::round(screenSize.y * m_sceneScale)};
        m_card->MakeScene(m_size);
        StartDrawing();
        for (const DrawPass& pass : std::span(passes.begin(), above)) Draw(pass);
    }
    // Draw turns clips into pixels with m_size, so it has to change together with the target.
    m_size = screenSize;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    StartDrawing();
    if (above != passes.begin()) {
        m_card->Grade(*passes.front().grading);
        m_drawCalls++;
    }
    for (const DrawPass& pass : std::span(above, passes.end())) Draw(pass);
}

void Renderer::StartDrawing() const {
    glViewport(0, 0, int(m_size.x), int(m_size.y));
    // Clearing respects the scissor, so one left over from the last clip would keep old pixels
    // outside of it.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Draw(const DrawPass& pass) {
    const Vec2 size = pass.view.Size(), center = pass.view.Center();
    const Vec2 scale{2 / size.x, 2 / size.y};
    glUseProgram(m_card->spriteProgram);
    // Maps the view to -1 to 1. For a view from (0, 0) to (64, 32) the scale is (1/32, 1/16) and
    // the offset (-1, -1), so the centre (32, 16) lands on 0.
    glUniform4f(m_card->view, scale.x, scale.y, -center.x * scale.x, -center.y * scale.y);
    glEnable(GL_BLEND);
    // The colours already contain their alpha, so the source is added unscaled.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    for (const DrawList::Batch& batch : pass.list->Batches()) {
        if (batch.clip) {
            const auto pixel = [&](Vec2 p) {
                // The product with scale * 0.5 runs from 0 to 1 across the view. It needs no flip,
                // as the scissor also counts from the lower left. Rounding the two corners, not
                // the extent, lets clips that touch share an edge.
                const Vec2 place = (p - pass.view.min) * scale * 0.5f * m_size;
                return Vec2{std::round(place.x), std::round(place.y)};
            };
            const Vec2 min = pixel(batch.clip->min), extent = pixel(batch.clip->max) - min;
            glEnable(GL_SCISSOR_TEST);
            glScissor(int(min.x), int(min.y), int(extent.x), int(extent.y));
        } else
            glDisable(GL_SCISSOR_TEST);

        glBindTexture(GL_TEXTURE_2D, m_card->pages[size_t(batch.page)]);
        const size_t quads = batch.vertexCount / 4;
        // The offset is in bytes: after 10 quads it is 10 * 6 * 4 = 240.
        glDrawElements(GL_TRIANGLES, GLsizei(quads * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(m_drawnQuads * 6 * sizeof(uint32_t)));
        m_drawnQuads += quads;
        m_drawCalls++;
    }
}

// Reads as many pixels as m_size says, so Render has to come first and leave the size of the
// window there.
Pixels Renderer::ReadPicture() const {
    Pixels picture{int(m_size.x), int(m_size.y), {}};
    const size_t rowLength = size_t(picture.width);
    std::vector<uint32_t> upwards(rowLength * size_t(picture.height));
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, upwards.data());
    // OpenGL delivers the bottom row first, so the rows are appended from the last to the first.
    // The end is formed with data() because in the first round it lies just past the last element.
    for (size_t row = upwards.size(); row > 0; row -= rowLength)
        picture.data.insert(picture.data.end(), &upwards[row - rowLength], upwards.data() + row);
    return picture;
}

} // namespace engine
