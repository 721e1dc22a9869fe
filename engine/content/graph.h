#pragma once

#include "engine/content/asset.h"
#include "engine/fields.h"

#include <span>

namespace engine {

class Graph;

// A step of something that was authored as a graph, such as a dialogue. What it does is the
// business of its class; where it leads, its outputs tell.
class GraphNode {
public:
    // A named port and the node that it is connected to; blank where it leads nowhere. Nodes may
    // have as many as their author gives them.
    struct Output {
        std::string port;
        std::string to;
        static void Describe(Fields<Output>& fields);
    };

    virtual ~GraphNode() = default;
    static void Describe(Fields<GraphNode>& fields);

    const std::string& Name() const { return m_name; }
    Graph& Owner() const { return *m_graph; }
    std::span<const Output> Outputs() const { return m_outputs; } // in the author's order
    const Output* FindOutput(std::string_view port) const;
    GraphNode* Next(std::string_view port) const; // absent without a connection

private:
    friend class Graph;

    std::string m_name;
    std::vector<Output> m_outputs;
    Graph* m_graph = nullptr;
};

// The nodes of one graph, each of a class of its own:
//     {"m_nodes": [{"is": "StartNode", "m_name": "Start",
//                   "m_outputs": [{"port": "Output", "to": "Hello"}]}, ...]}
class Graph : public Asset {
public:
    static void Describe(Fields<Graph>& fields);

    std::span<const Owned<GraphNode>> Nodes() const { return m_nodes; } // in the author's order
    GraphNode* Find(std::string_view name) const;

    // Refuses names and ports that stand there twice, and connections to nowhere.
    void OnLoaded() override;

private:
    std::vector<Owned<GraphNode>> m_nodes;
};

} // namespace engine
