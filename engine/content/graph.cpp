/*
 * Finds the nodes of a graph and follows their connections, which are kept as names and looked up
 * in the node list at each step. OnLoaded has to run once the fields are read and before Next is
 * called: it gives each node the graph that Next searches. It also makes sure that each name and
 * port means one thing.
 */
#include "engine/content/graph.h"

#include <algorithm>
#include <fmt/format.h>

namespace engine {

void GraphNode::Output::Describe(Fields<Output>& fields) {
    fields.Add<&Output::port, &Output::to>();
}

void GraphNode::Describe(Fields<GraphNode>& fields) {
    fields.Add<&GraphNode::m_name, &GraphNode::m_outputs>();
}

const GraphNode::Output* GraphNode::FindOutput(std::string_view port) const {
    const auto found = std::ranges::find(m_outputs, port, &Output::port);
    return found == m_outputs.end() ? nullptr : &*found;
}

GraphNode* GraphNode::Next(std::string_view port) const {
    const Output* output = FindOutput(port);
    return output && !output->to.empty() ? m_graph->Find(output->to) : nullptr;
}

void Graph::Describe(Fields<Graph>& fields) {
    fields.Base<Asset>();
    fields.Add<&Graph::m_nodes>();
}

GraphNode* Graph::Find(std::string_view name) const {
    for (const auto& node : m_nodes)
        if (node->Name() == name) return node.Get();
    return nullptr;
}

void Graph::OnLoaded() {
    // Empty entries go first, since Find and the loop below take each node as present.
    std::erase_if(m_nodes, [](const auto& node) { return !node; });
    for (const auto& node : m_nodes) {
        // Find gives the first node of a name, so a second one finds not itself but its twin.
        if (Find(node->Name()) != node.Get())
            throw std::runtime_error(
                fmt::format("{}: two nodes are called {}", Key(), node->Name()));
        node->m_graph = this;
        for (const auto& output : node->Outputs()) {
            const std::string place = fmt::format("{}: {} of {}", Key(), output.port, node->Name());
            if (node->FindOutput(output.port) != &output)
                throw std::runtime_error(place + " stands there twice");
            // A connection may lead to a node further down the list: all of them are already
            // there.
            if (!output.to.empty() && !Find(output.to))
                throw std::runtime_error(
                    fmt::format("{} leads to {}, which is nowhere", place, output.to));
        }
    }
}

} // namespace engine
