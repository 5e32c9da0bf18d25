/*
 * Turns Wavefront text into meshes, and offers these and the built-in shapes as resources. The
 * reader gathers positions, points and normals line by line and gives each distinct face corner a
 * vertex number. Finish then fills the mesh from those corners in the order they were first met,
 * and adds the shapes last. A face can only name what stands above it, so the order of lines
 * matters.
 */
#include <array>
#include <charconv>
#include <map>
#include <unordered_map>

#include "engine/render/Mesh.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {

/// Takes the next word off a line.
std::string_view NextWord(std::string_view& line) {
    // At the end of the line both searches give npos, which min turns into the size, so the word
    // comes out empty. Counting \r as a blank lets lines end in \r\n.
    const size_t begin = std::min(line.find_first_not_of(" \t\r"), line.size());
    const size_t end = std::min(line.find_first_of(" \t\r", begin), line.size());
    const std::string_view word = line.substr(begin, end - begin);
    line.remove_prefix(end);
    return word;
}

template <class Number>
Number ToNumber(std::string_view word) {
    Number number = 0;
    // A word that is no number, or one out of range, leaves the 0 in place.
    std::from_chars(word.data(), word.data() + word.size(), number);
    return number;
}

class WavefrontReader {
public:
    Mesh* Read(std::string_view text) {
        while (!text.empty()) {
            const size_t end = std::min(text.find('\n'), text.size());
            ReadLine(text.substr(0, end));
            text.remove_prefix(std::min(end + 1, text.size()));
        }
        // A usemtl without faces takes no number: the parts after it move up by one, and so do the
        // materials they take.
        std::erase_if(parts, [](const Mesh::Part& part) { return part.triangles.empty(); });
        return parts.empty() ? nullptr : Finish();
    }

private:
    /// Numbers of a position, a texture point and a normal; -1 = none.
    using Corner = std::array<int, 3>;

    void ReadLine(std::string_view line) {
        const std::string_view kind = NextWord(line);
        if (kind == "v") {
            const Vector3 v = ReadVector(line);
            positions.push_back({-v.x, v.y, v.z});
        } else if (kind == "vn") {
            const Vector3 v = ReadVector(line);
            normals.push_back({-v.x, v.y, v.z});
        } else if (kind == "vt") {
            points.push_back(ReadVector(line).XY());
        } else if (kind == "usemtl") {
            parts.emplace_back();
        } else if (kind == "f") {
            ReadFace(line);
        } else if (kind == "shape") {
            shapes.emplace_back();
        } else if (kind == "move" && !shapes.empty()) {
            const int number = ToNumber<int>(NextWord(line));
            const Vector3 v = ReadVector(line);
            // Kept by position, counted from 0, because the vertices are not final yet. A second
            // move of the same position replaces the first.
            shapes.back()[number - 1] = {-v.x, v.y, v.z};
        }
    }

    static Vector3 ReadVector(std::string_view& line) {
        // x and y are declared in turn so that their words are taken in that order; missing words
        // read as 0.
        const float x = ToNumber<float>(NextWord(line)), y = ToNumber<float>(NextWord(line));
        return {x, y, ToNumber<float>(NextWord(line))};
    }

    // Cuts the face into a fan around its first corner: corners a, b, c, d give the triangles a,
    // c, b and a, d, c. Fewer than three corners give none.
    void ReadFace(std::string_view line) {
        std::vector<uint32_t> corners;
        for (std::string_view word = NextWord(line); !word.empty(); word = NextWord(line)) {
            const Corner corner = ReadCorner(word);
            // One corner without a valid position drops the whole face.
            if (corner[0] < 0) return;
            corners.push_back(VertexOf(corner));
        }
        // Faces may come before the first usemtl.
        if (parts.empty()) parts.emplace_back();
        // Mirrored x turns the order around.
        for (size_t i = 2; i < corners.size(); ++i)
            parts.back().triangles.insert(parts.back().triangles.end(), {corners[0], corners[i], corners[i - 1]});
    }

    /// "position/point/normal", counted from 1, or from the end when negative. "x,y,z" is a new position, in whole
    /// centimetres from the last one given like this: long roads take less than half of the room.
    Corner ReadCorner(std::string_view word) {
        if (word.find(',') != word.npos) return {PlaceNext(word), -1, -1};
        const std::array<size_t, 3> counts{positions.size(), points.size(), normals.size()};
        Corner corner{-1, -1, -1};
        for (int i = 0; i < 3 && !word.empty(); ++i) {
            const size_t end = std::min(word.find('/'), word.size());
            const int number = ToNumber<int>(word.substr(0, end));
            // With 8 positions, 3 gives index 2 and -1 gives index 7, while 0 and 9 fall outside
            // and leave -1. In "5//2" the empty middle reads as 0, so that corner has no texture
            // point.
            const int64_t index = number < 0 ? int64_t(counts[i]) + number : int64_t(number) - 1;
            if (index >= 0 && index < int64_t(counts[i])) corner[i] = int(index);
            word.remove_prefix(std::min(end + 1, word.size()));
        }
        return corner;
    }

    // Adds the steps to the running place. "100,0,250" as the first one lands at x -1, z 2.5; a
    // following "50,0,0" lands at x -1.5, z 2.5. The new position joins the list, so later corners
    // can name it by number as well.
    int PlaceNext(std::string_view steps) {
        for (int& way : lastPlaced) {
            const size_t end = std::min(steps.find(','), steps.size());
            way += ToNumber<int>(steps.substr(0, end));
            steps.remove_prefix(std::min(end + 1, steps.size()));
        }
        const auto [x, y, z] = lastPlaced;
        positions.push_back({float(-x / 100.0), float(y / 100.0), float(z / 100.0)});
        return int(positions.size()) - 1;
    }

    uint32_t VertexOf(const Corner& corner) {
        // The size before the insertion is the new number, which is also the corner's index in
        // order. The two must grow together, as Finish relies on it.
        const auto [place, isNew] = known.try_emplace(corner, uint32_t(known.size()));
        if (isNew) order.push_back(corner);
        return place->second;
    }

    Mesh* Finish() {
        Mesh* mesh = Make<Mesh>();
        bool hasNormals = true;
        for (const Corner& corner : order) {
            mesh->vertices.push_back(positions[corner[0]]);
            mesh->uvs.push_back(corner[1] < 0 ? Vector2() : points[corner[1]]);
            mesh->normals.push_back(corner[2] < 0 ? Vector3() : normals[corner[2]]);
            hasNormals &= corner[2] >= 0;
        }
        mesh->parts = std::move(parts);
        // A single corner without a normal is enough to have all normals made anew. The parts must
        // be in place by now, since the normals come from their triangles.
        if (!hasNormals) mesh->MakeNormals();
        for (const Moves& shape : shapes) {
            std::vector<Vector3> moves(order.size());
            // A position can stand behind several vertices, for example with different texture
            // points. Each of them gets the same move, so the surface does not tear there.
            for (size_t i = 0; i < order.size(); ++i)
                if (const auto move = shape.find(order[i][0]); move != shape.end()) moves[i] = move->second;
            mesh->AddShape(std::move(moves));
        }
        return mesh;
    }

    std::vector<Vector3> positions, normals;
    std::array<int, 3> lastPlaced{};  ///< centimetres
    std::vector<Vector2> points;
    std::vector<Mesh::Part> parts;
    using Moves = std::unordered_map<int, Vector3>;  ///< by number of the position
    std::vector<Moves> shapes;
    // An ordered map, because the standard library has no hash for std::array.
    std::map<Corner, uint32_t> known;
    std::vector<Corner> order;
};

Object* ReadMesh(const PackedFile& file, const Type&) {
    Mesh* mesh = Mesh::Read(file.content);
    if (!mesh) Log::Error(file.place + " holds no faces");
    return mesh;
}
RESOURCE_READER(Mesh, ReadMesh, ".obj");

struct Shape {
    const char* name;
    Mesh* (*make)();
};
constexpr Shape shapes[] = {{"Box", Mesh::Box},
                            {"Sphere", Mesh::Sphere},
                            {"Capsule", Mesh::Capsule},
                            {"Cylinder", Mesh::Cylinder},
                            {"Plane", Mesh::Plane}};

Object* MakeShape(const PackedFile& file, const Type&) {
    for (const Shape& shape : shapes)
        if (file.path.ends_with(shape.name)) return shape.make();
    return nullptr;
}
RESOURCE_READER(Mesh, MakeShape, ".shape");

/// The simple shapes are resources without a file.
void ProvideShapes() {
    // The content stays empty because MakeShape goes by the path alone.
    for (const Shape& shape : shapes) Resources::Provide(std::string("Shapes/") + shape.name + ".shape", "");
}
PROCESS_HOOK(BeforeFirstScene, ProvideShapes);
RESTART_HOOK(RestartStage::NewPhone, ProvideShapes);

}  // namespace

// A new reader for each text, so no positions or parts carry over from the one before.
Mesh* Mesh::Read(std::string_view text) {
    return WavefrontReader().Read(text);
}

}  // namespace engine
